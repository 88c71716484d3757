import { isChoice } from '../../../report_writer/document/controlKinds';
import { isDeleted } from '../../../report_writer/document/find';
import { addSeconds } from '../../../report_writer/document/stamps';
import type { Report } from '../../../report_writer/document/types';
import { differingFields, nodesByPath, type Seen } from './nodes';

export interface Save {
  number: number;
  by: string;
  guid: string;
  /** Never true when the app was killed meanwhile, or has warned that the write failed. */
  hasResolved: boolean;
}

/** A node as one save has left it. */
interface Version extends Seen {
  save: Save;
  path: string;
  /** None for a node that was only stamped, as a holder. */
  changed: string[];
  /** Whether its stamp comes from something that a person has entered in it. */
  isEntered: boolean;
}

/**
 * What a person types, chooses, photographs or signs, and a deletion. The rest says where a node stands and whether it
 * counts. A narrative comment is selected by whatever is entered in it.
 */
function isEntry({ kind, fields }: Seen, field: string): boolean {
  // Who arranges the templates saves them all, with their names and locations.
  if (kind === 'template') return true;
  if (field === 'is_selected') return kind === 'option' || (kind === 'comment' && !fields.title);
  return !['order', 'is_completed', 'inspector_flagging_guids'].includes(field);
}

/**
 * The answers of a nameplate. The service keeps it whole, so somebody who enters one answer takes another away that his
 * phone did not know. That phone puts it back when it pulls: until then the service may lack it, but not for good. The
 * colleague has no phone.
 */
const PLATE = ['image', 'serialNumber', 'modelNumber'];

/**
 * When "Inspection Details" are copied with a photo that waits on another device, the copy gets the file later: that of
 * the newest edit.
 */
const isEditOf = (held: Seen | undefined, { photo, changed }: Version) =>
  changed.includes('isThere') && photo?.online === 'offline' && held?.photo?.orginName === photo.name;

/** The latest stamp that this version can have at the service. */
const reach = ({ stamp, photo }: Seen) => (photo ? addSeconds(stamp, 1) : stamp);

/** What a new template is called and where it stands is up to the service, which may have it already. */
const changedIn = (before: Seen | undefined, after: Seen) =>
  before || after.kind !== 'template' ? differingFields(before, after) : ['isThere'];

/** Of a narrative comment, and of a photo in one. */
const ENTRIES = ['isThere', 'title', 'comment_text', 'comment_dropdowns', 'name', 'description'];

/**
 * Whoever enters something in a narrative comment wants it in the report, also in one that came with the template.
 * These saves are expected to select it.
 */
function expectSelected(known: Map<string, Seen>, nodes: Map<string, Seen>): void {
  for (const [path, node] of nodes) {
    if ((node.kind !== 'comment' && node.kind !== 'media') || node.fields.is_deleted === '1') continue;
    const owner = node.kind === 'comment' ? path : path.split('/').slice(0, -2).join('/');
    const comment = known.has(owner) ? nodes.get(owner)?.fields : undefined;
    if (!comment?.title || comment.is_deleted === '1') continue;
    if (differingFields(known.get(path), node).some((field) => ENTRIES.includes(field)))
      comment.is_selected = '1';
  }
}

/** All changes that were made to reports. `missing` lists those that the service lacks without a good reason. */
export class Ledger {
  private readonly versions: Version[] = [];

  note(save: Save, before: Report | undefined, after: Report): void {
    const known = nodesByPath(before);
    const nodes = nodesByPath(after);
    expectSelected(known, nodes);
    for (const [path, node] of nodes) {
      const old = known.get(path);
      const changed = changedIn(old, node);
      if (changed.length === 0 && old?.stamp === node.stamp) continue;
      // A fold that follows an entry moves the stamp of that entry on by a second, and a colour by two.
      const follows = [1, 2].some((seconds) => old && node.stamp === addSeconds(old.stamp, seconds))
        ? old?.stamp
        : undefined;
      const isEntered =
        changed.some((field) => isEntry(node, field)) ||
        // Stamped for a photo or an option in it, which may bring back a list that somebody has deleted.
        (changed.length === 0 && node.kind === 'lineControl') ||
        this.of(save.guid, path).some((one) => one.isEntered && one.stamp === follows);
      this.versions.push({ ...node, save, path, changed, isEntered });
    }
  }

  private of(guid: string, path: string): Version[] {
    return this.versions.filter((version) => version.save.guid === guid && version.path === path);
  }

  /**
   * A node has one stamp: the later one wins with all its fields, also those that its writer had not touched. But an
   * entry may be lost only to a writer who has entered something in the node himself.
   */
  private mayBeReplaced(version: Version, field: string, hasPulled: boolean, held?: Seen): boolean {
    const { save, path, kind, node, stamp, fields, photo } = version;
    if (field === 'isThere') return false;
    // Who deletes the photo of a nameplate says nothing of another one, which a colleague has taken.
    if (field === 'image' && isDeleted(photo ?? {}) && held?.photo && held.photo.id !== photo?.id)
      return true;
    if (PLATE.includes(field) && !held?.fields[field]) {
      if (hasPulled) return fields[field] === '""' || save.by === 'colleague';
      if (this.of(save.guid, path).some((other) => other.save.by !== save.by && other.isEntered)) return true;
    }
    if (field === 'name' && isEditOf(held, version)) return true;
    // Everybody's ticks go into one list, which the world checks.
    if (field === 'data' && kind === 'lineControl' && isChoice(node)) return true;
    return this.of(save.guid, path).some((other) => {
      if (other.save.by === save.by) return other.save.number > save.number && other.changed.includes(field);
      if (isEntry(version, field) && !other.isEntered) return false;
      // A patch of locations raises a template's stamp without bringing its other fields.
      return reach(other) >= stamp && (other.fields[field] !== fields[field] || kind === 'template');
    });
  }

  /** Of the saves that have resolved and are `wanted`. `hasPulled`: their phones have pulled since they were sent. */
  missing(
    there: Report | undefined,
    guid: string,
    hasPulled: boolean,
    isWanted: (save: Save) => boolean = () => true,
  ): string[] {
    const nodes = nodesByPath(there);
    return this.versions
      .filter(({ save }) => save.guid === guid && save.hasResolved && isWanted(save))
      .flatMap((version) => {
        const { save, path, fields, changed } = version;
        const held = nodes.get(path);
        return changed
          .filter(
            (field) =>
              held?.fields[field] !== fields[field] && !this.mayBeReplaced(version, field, hasPulled, held),
          )
          .slice(0, 1)
          .map(
            (field) =>
              `save ${save.number} of ${save.by}: ${path} has ${field} ${held?.fields[field]}, not ${fields[field]}`,
          );
      });
  }

  /** Where two sides gave a node the same stamp, phone and service may each keep their own. */
  private isTied(guid: string, path: string, stamp = ''): boolean {
    const tied = this.of(guid, path).filter((version) => [version.stamp, reach(version)].includes(stamp));
    return new Set(tied.map(({ save }) => save.by)).size > 1;
  }

  differences(here: Report | undefined, there: Report | undefined, guid: string): string[] {
    const [own, theirs] = [nodesByPath(here), nodesByPath(there)];
    return [...new Set([...own.keys(), ...theirs.keys()])].flatMap((path) => {
      const [one, other] = [own.get(path), theirs.get(path)];
      if (one && other && this.isTied(guid, path, other.stamp)) return [];
      if (one?.photo && other?.photo && one.photo.online !== other.photo.online)
        return [`${path} is ${one.photo.online}`];
      return differingFields(one, other)
        .slice(0, 1)
        .map((field) => `${path} has ${field} ${one?.fields[field]}, the service ${other?.fields[field]}`);
    });
  }
}
