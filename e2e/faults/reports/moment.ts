/*
 * Finds the places in a report where an edit can be made, and draws one of them by chance. The
 * place finders walk down from templates to categories, lines and comments, passing each list
 * through `live`, and give keys instead of nodes, so a place has to be looked up again in the
 * report it came from. `onOne` joins such a finder to a change and yields an `Edit`, which runs on
 * one `Moment`. Photos go the same way: `TARGETS` turns places into media targets, and `anyPhoto`
 * draws from what these hold.
 */
import type { Chance } from '../../../dev_server/src/seed/chance.ts';
import type { Change } from '../../../report_writer/document/change';
import { findComment, findLine, live, type Place } from '../../../report_writer/document/find';
import { mediaOf } from '../../../report_writer/document/media/items';
import type { MediaTarget } from '../../../report_writer/document/media/targets';
import type { Report } from '../../../report_writer/document/types';

/** The report as its editor sees it when making the save with this number. */
export interface Moment {
  report: Report;
  chance: Chance;
  number: number;
}

/** Nothing when it finds nothing to change. */
type Edit = (moment: Moment) => Change | undefined;
export type Edits = Record<string, [weight: number, edit: Edit]>;

export const pick = <T>(chance: Chance, choices: T[]): T | undefined => chance.pick(choices);
/**
 * Each item draws its number once, before the sort, so the comparisons stay consistent and a list
 * of five takes five draws whatever its order. The given list keeps its own order.
 */
export const shuffled = <T>(chance: Chance, list: T[]) =>
  list
    .map((item) => ({ item, luck: chance.next() }))
    .sort((one, other) => one.luck - other.luck)
    .map(({ item }) => item);

/**
 * Without `isForm` both sorts of template are given. With false, a template whose
 * `is_pdf_template` is missing counts too, since only 1 makes a form.
 */
export const templateKeys = (report: Report, isForm?: boolean) =>
  live(report.inspectiontemplates)
    .filter(({ is_pdf_template }) => isForm === undefined || isForm === (is_pdf_template === 1))
    .map(({ template_guid }) => template_guid);

export const categoryPlaces = (report: Report): Place[] =>
  live(report.inspectiontemplates).flatMap(({ template_guid: template, categories }) =>
    live(categories).map(({ uuid: category }) => ({ template, category })),
  );

/**
 * `isNarrative` has three states: true, false, and undefined for the lines of both sorts of
 * template.
 */
const linesIn = (report: Report, isNarrative?: boolean): Place[] =>
  live(report.inspectiontemplates)
    .filter((one) => isNarrative === undefined || isNarrative === (one.is_narrative_template === 1))
    .flatMap(({ template_guid: template, categories }) =>
      live(categories).flatMap(({ uuid: category, lines }) =>
        live(lines).map(({ uuid: line }) => ({ template, category, line })),
      ),
    );
export const linePlaces = (report: Report) => linesIn(report);
export const narrativeLines = (report: Report) => linesIn(report, true);

/**
 * The comment's key is added to the place of its line, so the result still serves wherever a
 * line's place is wanted.
 */
const commentPlaces = (report: Report, lines: Place[]): Place[] =>
  lines.flatMap((at) => live(findLine(report, at)?.comments).map(({ uuid }) => ({ ...at, comment: uuid })));
/** Without the standard comments that a run may have written in such a line: they lack the fields of these. */
export const narrativeComments = (report: Report) =>
  commentPlaces(report, narrativeLines(report)).filter((at) => findComment(report, at)?.title !== undefined);

export const standardComments = (report: Report) => commentPlaces(report, linesIn(report, false));

/** The line of the one appliance. */
export const platePlaces = (report: Report) => linePlaces(report).slice(0, 1);

/** An edit at one of the places that `placesOf` finds. */
export const onOne =
  <Place>(
    placesOf: (report: Report) => Place[],
    change: (at: Place, moment: Moment) => Change | undefined,
  ): Edit =>
  (moment) => {
    // With no place to pick, `at` is undefined and so is the edit's result: nothing to change.
    const at = pick(moment.chance, placesOf(moment.report));
    return at && change(at, moment);
  };

export const anyLine = ({ report, chance }: Moment) => pick(chance, linePlaces(report));

const COVER: MediaTarget = { type: 'cover' };

/** Where photos can go, by kind. */
export const TARGETS = {
  line: (report: Report) => linePlaces(report).map((at): MediaTarget => ({ type: 'details', at })),
  nameplate: (report: Report) => platePlaces(report).map((at): MediaTarget => ({ type: 'nameplate', at })),
  comment: (report: Report) =>
    commentPlaces(report, linePlaces(report)).map((at): MediaTarget => ({ type: 'comment', at })),
  introduction: (report: Report) =>
    categoryPlaces(report).map((at): MediaTarget => ({ type: 'introductory_text_media', at })),
  cover: () => [COVER],
  library: (): MediaTarget[] => [{ type: 'RML' }],
  // The category is fixed, not looked up in the report.
  signature: (report: Report) =>
    templateKeys(report, true).map(
      (template): MediaTarget => ({
        type: 'sign',
        at: { template, category: 'General' },
        element: { merge_id: 'signature', type: 'Signature' },
      }),
    ),
};

/** The lists of photos, and the cover. */
export const withPhotos = (report: Report) =>
  [TARGETS.line, TARGETS.comment, TARGETS.introduction, TARGETS.cover].flatMap((targets) => targets(report));

/**
 * Every photo is an entry of its own, so a target with three photos stands in the draw three times
 * and an empty one not at all. Nameplates, signatures and the library are drawn from only when the
 * caller passes their targets.
 */
export function anyPhoto({ report, chance }: Moment, targets = withPhotos(report)) {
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
