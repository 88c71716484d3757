import { type Change, changeCategory, changeControl, changePdfValue } from '../change';
import {
  findCategory,
  findComment,
  findControl,
  findLine,
  findPdfValue,
  findTemplate,
  isDeleted,
  listOf,
  type Place,
} from '../find';
import { plateToFill } from '../lines/nameplate';
import { nextStamp } from '../stamps';
import type { InputControl, MediaItem, NameplateData, PDFDataEntry, Report, ReportNode } from '../types';

/** What a form's value records of its element. */
interface FormElement {
  merge_id: string;
  /** "MediaUploader", or the kind of signature. */
  type: string;
  label?: string;
  /** A number for a top-level element, "3.2" for a nested one. */
  orderArray?: string | number;
}

/** `at` names the form and its category. */
export interface FormTarget {
  type: 'pdf' | 'sign';
  at: Place;
  element: FormElement;
}

/** Where photos and videos belong. `type` is also the `mediatype` of their uploads; "RML" is the report's library. */
export type MediaTarget =
  | { type: 'details' | 'comment' | 'nameplate' | 'introductory_text_media'; at: Place }
  | FormTarget
  | { type: 'cover' | 'RML'; at?: undefined };

interface TargetKind<Target> {
  /** It holds one photo, which a new one replaces. */
  isSingle?: true;
  /** The nodes that must be in the report, from the template down. */
  owners(report: Report, target: Target): (ReportNode | undefined)[];
  /** As stored, with the deleted ones. */
  read(report: Report, target: Target): unknown;
  write(target: Target, items: MediaItem[]): Change;
  /** The fields that an item gets here, unless it brings them. */
  defaults?: object;
}

type Placed = { at: Place };

const MEDIA = { type: 'Media' };
const NAMEPLATE = { type: 'Nameplate' };

const lineOf = ({ at }: Placed): Place => ({ ...at, comment: undefined });
const formOwners = (report: Report, { at }: Placed) => [findTemplate(report, at)];
const categoryOwners = (report: Report, { at }: Placed) => [
  findTemplate(report, at),
  findCategory(report, at),
];
const lineOwners = (report: Report, target: Placed) => [
  ...categoryOwners(report, target),
  findLine(report, target.at),
];

const formValue = (report: Report, { at, element }: FormTarget) =>
  findPdfValue(report, at.template, element.merge_id)?.value;

export const withFormValue =
  ({ at, element }: FormTarget, fields: Partial<PDFDataEntry>): Change =>
  (report) =>
    changePdfValue(at.template, element.merge_id, (entry) => ({
      ...(entry ?? {
        template_id: findTemplate(report, at)?.template_id,
        type: element.type,
        merge_id: element.merge_id,
      }),
      category_id: at.category ?? '',
      element_label: element.label ?? '',
      ...fields,
    }))(report);

/**
 * A nameplate's photo is a field of its control and no node, so `editDocument` does not stamp it. The later one of two
 * people's stands, also over one from a device whose clock is ahead, whether that has changed the photo or a number.
 */
function inPlaceOf(old: MediaItem | null | undefined, item: MediaItem | undefined, plate?: InputControl) {
  if (!plate || !item || item === old) return item;
  const afterPhoto = nextStamp(old?.updated_at, item.updated_at ?? '');
  return { ...item, updated_at: nextStamp(plate.updated_at, afterPhoto) };
}

const KINDS: { [Type in MediaTarget['type']]: TargetKind<MediaTarget & { type: Type }> } = {
  details: {
    owners: lineOwners,
    read: (report, target) => findControl(report, lineOf(target), MEDIA)?.data,
    write: (target, data) => changeControl(lineOf(target), MEDIA, () => ({ data })),
  },
  comment: {
    owners: (report, target) => [...lineOwners(report, target), findComment(report, target.at)],
    read: (report, { at }) => findControl(report, at, MEDIA)?.data,
    write: ({ at }, data) => changeControl(at, MEDIA, () => ({ data })),
  },
  introductory_text_media: {
    owners: categoryOwners,
    read: (report, { at }) => findCategory(report, at)?.introductory_text_media,
    write: ({ at }, items) =>
      changeCategory(at, (category) => ({ ...category, introductory_text_media: items })),
  },
  nameplate: {
    isSingle: true,
    owners: lineOwners,
    read: (report, target) =>
      (findControl(report, lineOf(target), NAMEPLATE)?.data as NameplateData | null | undefined)?.image,
    write: (target, [item]) =>
      changeControl(lineOf(target), NAMEPLATE, (control) => {
        const plate = plateToFill(control);
        return { data: { ...plate, image: inPlaceOf(plate.image, item, control) } };
      }),
  },
  cover: {
    isSingle: true,
    owners: () => [],
    read: (report) => report.cover_photo,
    write:
      (_, [cover_photo]) =>
      (report) => ({ ...report, cover_photo }),
  },
  pdf: {
    owners: formOwners,
    read: formValue,
    write: (target, value) => withFormValue(target, { value, order: target.element.orderArray ?? '' }),
  },
  sign: {
    isSingle: true,
    owners: formOwners,
    read: formValue,
    write: (target, [value]) => withFormValue(target, { value }),
    defaults: { typeOfSign: 'photo' },
  },
  RML: {
    owners: () => [],
    read: (report) => report.report_media_library_files,
    write: (_, items) => (report) => ({
      ...report,
      report_media_library_files: items as Report['report_media_library_files'],
    }),
    defaults: { times_used: 0, is_report_media_library_file: true },
  },
};

const kindOf = (target: MediaTarget) => KINDS[target.type] as TargetKind<MediaTarget>;

export const holdsOne = (target: MediaTarget): boolean => kindOf(target).isSingle === true;

export const isFormTarget = (target: MediaTarget): target is FormTarget => 'element' in target;

/** False when the target, or a node above it, is gone or deleted. */
export const hasTarget = (report: Report, target: MediaTarget): boolean =>
  kindOf(target)
    .owners(report, target)
    .every((node) => node && !isDeleted(node));

/** In their stored order, with the deleted ones. A cleared signature is null or an empty record. */
export function storedMedia(report: Report, target: MediaTarget): MediaItem[] {
  const held = kindOf(target).read(report, target);
  if (!holdsOne(target)) return listOf(held);
  return held && typeof held === 'object' && Object.keys(held).length > 0 ? [held as MediaItem] : [];
}

export const withStoredMedia = (target: MediaTarget, items: MediaItem[]): Change =>
  kindOf(target).write(target, items);

/** A new item with the fields that it needs at the target. */
export const fittedTo = (target: MediaTarget, item: MediaItem): MediaItem => ({
  ...kindOf(target).defaults,
  ...item,
});
