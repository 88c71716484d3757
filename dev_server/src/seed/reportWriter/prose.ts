/** Narrative comments, and the tags and summary ratings that they carry. */
import type { Record_ } from '../../contract.ts';
import { uuidOf, written } from './nodes.ts';

/**
 * Ids follow the order, from 1. A tag put in the middle would renumber those after it.
 */
export const tags = Object.entries({
  Grounds: '#3A7D44',
  Exterior: '#7A5C1E',
  Roof: '#0F75BC',
  Structure: '#4A5568',
  Attic: '#9C4A1A',
  Electrical: '#B8860B',
  Plumbing: '#1F7A7A',
  'Heating and Cooling': '#A23B52',
  Interior: '#6B4C9A',
  Kitchen: '#D9762B',
  Garage: '#5B6B78',
  Moisture: '#2F6690',
}).map(([name, color], index) => ({ id: index + 1, name, color }));

/**
 * Ids count from 1 here too. The first two, Repair and Safety, go into the summary, so moving an
 * entry can change that.
 */
export const summaryRatings = Object.entries({
  Repair: '#D9762B',
  Safety: '#E10000',
  Maintenance: '#0F75BC',
  Monitor: '#6B4C9A',
  Information: '#7E7E7E',
}).map(([name, color], index) => ({ id: index + 1, name, color, include_in_summary: index < 2 ? 1 : 0 }));

/**
 * The name has to exist. The "!" hides a miss, and an unknown name gives undefined.
 */
export const tagOf = (name: string) => tags.find((tag) => tag.name === name)!;

/** Turns "{one|other}" into a dropdown and "{Label:value}" into a text box. */
export function withFields(path: string, plan: string): { text: string; dropdowns: Record_[] } {
  const dropdowns: Record_[] = [];
  const text = plan.replace(/\{(.*?)\}/g, (_all, field: string, at: number) => {
    // The position in the text is part of the identity, so two equal fields in one text still
    // differ. Changing the words before a field changes its uuid.
    const uuid = uuidOf(`${path}/${at}`);
    // "{Count:1}" has no "|" and becomes a text box with value 1 and label Count. Its value lives
    // in the text alone and is not added to `dropdowns`.
    if (!field.includes('|')) {
      const [label, value] = field.split(':');
      return `[textbox id:${uuid};value:${value};label:${label}]`;
    }
    // The marker in the text and this record share the uuid, which links them. "{now|before
    // closing}" offers two values, with none selected yet.
    dropdowns.push({ dropdown_uuid: uuid, selected_value: null, dropdowns_values: field.split('|') });
    return `[dropdown ${uuid}]`;
  });
  return { text, dropdowns };
}

export interface Prose {
  title: string;
  text: string;
  /**
   * Without a summary, the comment has an empty summary text and no summary dropdowns.
   */
  summary?: string;
  /**
   * A name from `summaryRatings`; any other leaves `summaries` empty.
   */
  rating: string;
}

export function narrativeComment(owner: string, prose: Prose & { tag: string }): Record_ {
  // The uuid depends on owner and title, so titles must be unique within an owner.
  const path = `${owner}/${prose.title}`;
  const comment = withFields(`${path}/text`, prose.text);
  // A path of its own keeps a summary field apart from a text field at the same position.
  const summary = withFields(`${path}/summary`, prose.summary ?? '');
  return {
    uuid: uuidOf(path),
    title: prose.title,
    comment_text: comment.text,
    comment_dropdowns: comment.dropdowns,
    summary_comment_text: summary.text,
    summary_comment_dropdowns: summary.dropdowns,
    tags: [tagOf(prose.tag)],
    summaries: summaryRatings.filter(({ name }) => name === prose.rating),
    is_selected: 0,
    is_selected_updated_at: written,
    is_expanded: 1,
    add_to_template: false,
    comment_input_controls: [],
    is_deleted: 0,
    updated_at: written,
  };
}
