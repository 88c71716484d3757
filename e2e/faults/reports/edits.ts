import type { Chance } from '../../../dev_server/src/seed/chance.ts';
import { setFields, setSwitch } from '../../../report_writer/document/categories/changes';
import { reorderLines } from '../../../report_writer/document/categories/reordering';
import { type Change, changePdfValue, changeTemplate } from '../../../report_writer/document/change';
import { findCategory, findControl, findLine, live, type Place } from '../../../report_writer/document/find';
import { addComment, newComment } from '../../../report_writer/document/lines/comments';
import { AddDescription, addOption, chooseOption } from '../../../report_writer/document/lines/options';
import { changeMedia, deleteMedia, mediaOf } from '../../../report_writer/document/media/items';
import type { MediaTarget } from '../../../report_writer/document/media/targets';
import { arrangeTemplates } from '../../../report_writer/document/templates/arrangeTemplates';
import type { Report } from '../../../report_writer/document/types';

/** What somebody sees when he makes the save with this number. */
export interface Moment {
  report: Report;
  chance: Chance;
  number: number;
}

const DESCRIPTION = { type: 'Description' };
const COVER: MediaTarget = { type: 'cover' };

const pick = <T>(chance: Chance, choices: T[]): T | undefined => chance.pick(choices);
const shuffled = <T>(chance: Chance, list: T[]) =>
  list
    .map((item) => ({ item, luck: chance.next() }))
    .sort((one, other) => one.luck - other.luck)
    .map(({ item }) => item);

const templateKeys = (report: Report, isForm?: boolean) =>
  live(report.inspectiontemplates)
    .filter(({ is_pdf_template }) => isForm === undefined || isForm === (is_pdf_template === 1))
    .map(({ template_guid }) => template_guid);

const linePlaces = (report: Report): Place[] =>
  live(report.inspectiontemplates).flatMap(({ template_guid: template, categories }) =>
    live(categories).flatMap(({ uuid: category, lines }) =>
      live(lines).map(({ uuid: line }) => ({ template, category, line })),
    ),
  );

export const anyLine = ({ report, chance }: Moment) => pick(chance, linePlaces(report));

/** Where photos can go, by kind. */
export const TARGETS = {
  line: (report: Report) => linePlaces(report).map((at): MediaTarget => ({ type: 'details', at })),
  nameplate: (report: Report) =>
    linePlaces(report)
      .slice(0, 1)
      .map((at): MediaTarget => ({ type: 'nameplate', at })),
  cover: () => [COVER],
  library: (): MediaTarget[] => [{ type: 'RML' }],
  signature: (report: Report) =>
    templateKeys(report, true).map(
      (template): MediaTarget => ({
        type: 'sign',
        at: { template, category: 'General' },
        element: { merge_id: 'signature', type: 'Signature' },
      }),
    ),
};

export function anyPhoto({ report, chance }: Moment, targets = [...TARGETS.line(report), COVER]) {
  return pick(
    chance,
    targets.flatMap((target) =>
      mediaOf(report, target).map(({ id, edited, newUrl }) => ({
        target,
        id,
        isEdited: edited,
        file: String(newUrl),
      })),
    ),
  );
}

export const commentOf =
  (at: Place, number: number): Change =>
  (report) =>
    addComment(at, newComment(`comment-${number}`, `Comment ${number}`, `<p>${number}</p>`), false)(report);

type Edit = (moment: Moment) => Change | undefined;

const onLine =
  (change: (at: Place, moment: Moment) => Change | undefined): Edit =>
  (moment) => {
    const at = anyLine(moment);
    return at && change(at, moment);
  };

const onTemplate =
  (isForm: boolean | undefined, change: (key: string, moment: Moment) => Change | undefined): Edit =>
  (moment) => {
    const key = pick(moment.chance, templateKeys(moment.report, isForm));
    return key ? change(key, moment) : undefined;
  };

const arrange = (report: Report, changes: object) =>
  arrangeTemplates({ order: templateKeys(report), names: {}, removed: [], ...changes });

/** The changes of the screens, for phones and for the colleague. One that finds nothing to change gives nothing. */
export const EDITS: Record<string, [weight: number, edit: Edit]> = {
  ticks: [3, onLine((at, { report }) => setSwitch(at, 'is_completed', !findLine(report, at)?.is_completed))],
  'renames a line': [4, onLine((at, { number }) => setFields(at, { prompt: `Line ${number}` }))],
  'deletes a line': [1, onLine((at) => setFields(at, { is_deleted: 1 }))],
  'reorders lines': [
    2,
    onLine((at, { report, chance }) =>
      reorderLines(
        at,
        shuffled(
          chance,
          live(findCategory(report, at)?.lines).map(({ uuid }) => uuid),
        ),
      ),
    ),
  ],
  'writes a comment': [2, onLine((at, { number }) => commentOf(at, number))],
  'adds an option': [
    5,
    onLine(
      (at, { number }) =>
        (report) =>
          AddDescription(at, DESCRIPTION, [addOption(`Option ${number}`)])(report),
    ),
  ],
  'chooses an option': [
    2,
    onLine((at, { report, chance }) => {
      const option = pick(chance, live(findControl(report, at, DESCRIPTION)?.values));
      return option && AddDescription(at, DESCRIPTION, [chooseOption(option.uuid, !option.is_selected)]);
    }),
  ],
  'renames a template': [
    2,
    onTemplate(undefined, (key, { report, number }) =>
      arrange(report, { names: { [key]: `Template ${number}` } }),
    ),
  ],
  'reorders templates': [
    1,
    ({ report, chance }) => arrange(report, { order: shuffled(chance, templateKeys(report)) }),
  ],
  'removes a template': [
    1,
    onTemplate(undefined, (key, { report }) =>
      templateKeys(report).length > 2 ? arrange(report, { removed: [key] }) : undefined,
    ),
  ],
  'edits locations': [
    3,
    onTemplate(false, (template, { number }) =>
      changeTemplate({ template }, (old) => ({
        ...old,
        location_data: [{ value: `Room ${number}`, col: '1', order: '0' }],
      })),
    ),
  ],
  'fills in a form': [
    3,
    onTemplate(true, (template, { chance, number }) => {
      const merge_id = chance.pick(['owner', 'buyer']);
      return changePdfValue(template, merge_id, (old) => ({
        ...old,
        merge_id,
        type: 'Input/Text',
        value: `Value ${number}`,
      }));
    }),
  ],
  'captions a photo': [
    4,
    (moment) => {
      const photo = anyPhoto(moment);
      const description = `Caption ${moment.number}`;
      return photo && changeMedia(photo.target, photo.id, (item) => ({ ...item, description }));
    },
  ],
  'deletes a photo': [
    1,
    (moment) => {
      const photo = anyPhoto(moment, TARGETS.line(moment.report));
      return photo && deleteMedia(photo.target, [photo.id]);
    },
  ],
};
