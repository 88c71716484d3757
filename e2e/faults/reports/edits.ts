/*
 * Turns the name of something done on a screen into a change of the report. An entry of EDITS
 * holds a weight and a function that takes a Moment, with the report as it was read, a source of
 * chance and the number of the save. It returns a Change for the caller to apply, or undefined
 * where the report offers nothing to act on. The number goes into texts and ids, which tells the
 * saves apart afterwards. ARRANGEMENTS works alike for whole templates, but its functions give
 * only the part that differs, which arrangementOf completes.
 */
import { appendCategories, newCategory } from '../../../report_writer/document/categories/adding';
import { setFields, setSwitch } from '../../../report_writer/document/categories/changes';
import { newIndicator, saveIndicators } from '../../../report_writer/document/categories/indicators';
import { introductionOf, saveIntroduction } from '../../../report_writer/document/categories/introduction';
import { reorderCategories, reorderLines } from '../../../report_writer/document/categories/reordering';
import {
  type Change,
  changeComment,
  changePdfValue,
  changeTemplate,
} from '../../../report_writer/document/change';
import {
  findCategory,
  findControl,
  findLine,
  findTemplate,
  live,
  type Place,
} from '../../../report_writer/document/find';
import { appendLines, newLine } from '../../../report_writer/document/lines/adding';
import {
  chooseRating,
  deletePlatePhoto,
  setCommentDetails,
  setInformation,
  setLocation,
  setPlateNumbers,
} from '../../../report_writer/document/lines/answers';
import { addComment, newComment } from '../../../report_writer/document/lines/comments';
import * as options from '../../../report_writer/document/lines/options';
import { changeMedia, deleteMedia, mediaOf, orderMedia } from '../../../report_writer/document/media/items';
import { deleteMediaFile } from '../../../report_writer/document/mediaLibrary/changes';
import { deleteListOf } from '../../../report_writer/document/mediaLibrary/entries';
import type { Arrangement } from '../../../report_writer/document/templates/arrangeTemplates';
import type { Report } from '../../../report_writer/document/types';
import {
  anyPhoto,
  categoryPlaces,
  type Edits,
  linePlaces,
  type Moment,
  onOne,
  pick,
  platePlaces,
  shuffled,
  standardComments,
  TARGETS,
  templateKeys,
  withPhotos,
} from './moment';
import { NARRATIVE_EDITS } from './narrativeEdits';

/**
 * Undefined means that the place has nothing to change, so the step edits nothing.
 */
type ChangeAt = (at: Place, moment: Moment) => Change | undefined;

/**
 * Finds the options of a line and also addresses changes to them. Both must use the same control,
 * or the uuids that were picked would not be found.
 */
const DESCRIPTION = { type: 'Description' };
/** Of the one line of "Inspection Details". */
const ANSWER = { type: 'CheckBox' };
/** Few, so that two options of a list often have the same. */
const TEXTS = ['Cedar', 'Slate', 'Tin'];

/**
 * The number alone fixes the content: 12 gives comment-12, "Comment 12" and <p>12</p>. Applying
 * the change again to a newer report adds the comment under the same id.
 */
export const commentOf =
  (at: Place, number: number): Change =>
  (report) =>
    addComment(at, newComment(`comment-${number}`, `Comment ${number}`, `<p>${number}</p>`), false)(report);

/**
 * Keeps the order of the nodes; the reordering functions take such lists of uuids.
 */
const uuidsOf = (nodes: readonly { uuid: string }[]) => nodes.map(({ uuid }) => uuid);
const onLine = (change: ChangeAt) => onOne(linePlaces, change);
const onPlate = (change: ChangeAt) => onOne(platePlaces, change);
const onCategory = (change: ChangeAt) => onOne(categoryPlaces, change);
/**
 * The flag separates two kinds of templates: true asks for those with form values, false for those
 * with categories.
 */
const onForm = (change: (key: string, moment: Moment) => Change) =>
  onOne((report) => templateKeys(report, true), change);
const onTemplate = (change: (key: string, moment: Moment) => Change) =>
  onOne((report) => templateKeys(report, false), change);

/** A change to one of a line's options, given its uuid. */
const onOption = (change: (uuid: string, moment: Moment) => options.OptionChange) =>
  onLine((at, moment) => {
    // A line without options gives undefined here, and then there is no change.
    const uuid = pick(moment.chance, uuidsOf(optionsAt(moment.report, at)));
    return uuid === undefined ? undefined : options.AddDescription(at, DESCRIPTION, [change(uuid, moment)]);
  });
/**
 * Replaces the whole list: after save 12 it is just flag-12, whatever was there before.
 */
const colour = (at: Place, number: number) => setFields(at, { inspector_flagging_guids: [`flag-${number}`] });
/**
 * Leaves out lines that have no CheckBox control, since there would be nothing to answer.
 */
const detailPlaces = (report: Report) => linePlaces(report).filter((at) => findControl(report, at, ANSWER));
/**
 * A line without this control passes undefined to live(), so callers can treat the result as a
 * list in either case.
 */
const optionsAt = (report: Report, at: Place) => live(findControl(report, at, DESCRIPTION)?.values);

/** The changes of the screens, for phones and for the colleague. */
export const EDITS: Edits = {
  ...NARRATIVE_EDITS,
  'marks a category complete': [
    2,
    onCategory((at, { report }) => setSwitch(at, 'is_completed', !findCategory(report, at)?.is_completed)),
  ],
  'colours a category': [1, onCategory((at, { number }) => colour(at, number))],
  'colours a line': [1, onLine((at, { number }) => colour(at, number))],
  ticks: [3, onLine((at, { report }) => setSwitch(at, 'is_completed', !findLine(report, at)?.is_completed))],
  'renames a line': [4, onLine((at, { number }) => setFields(at, { prompt: `Line ${number}` }))],
  'deletes a line': [1, onLine((at) => setFields(at, { is_deleted: 1 }))],
  'reorders lines': [
    2,
    onLine((at, { report, chance }) =>
      reorderLines(at, shuffled(chance, uuidsOf(live(findCategory(report, at)?.lines)))),
    ),
  ],
  'adds a line': [
    2,
    onCategory((at, { number }) => appendLines(at, [newLine(`line-${number}`, `New line ${number}`)])),
  ],
  rates: [
    2,
    onLine((at, { chance }) => {
      // Id and name always agree, such as 2 with "Rating 2". The last argument is true in about
      // seven of ten ratings.
      const Id = chance.between(1, 3);
      return chooseRating(at, { Id, Name: `Rating ${Id}`, Color: '#ffffff' }, chance.happens(0.7));
    }),
  ],
  'sets a location': [1, onLine((at, { number }) => setLocation(at, `Place ${number}`))],
  informs: [1, onLine((at, { number }) => setInformation(at, `<p>Information ${number}</p>`))],
  'types the numbers of a nameplate': [
    2,
    onPlate((at, { chance, number }) =>
      setPlateNumbers(at, { [chance.pick(['serialNumber', 'modelNumber'])]: `Number ${number}` }),
    ),
  ],
  'deletes the photo of a nameplate': [
    1,
    onPlate((at, { report }) => {
      // Takes the first photo of the plate. Without one, the result is undefined and nothing is
      // deleted.
      const [photo] = mediaOf(report, { type: 'nameplate', at });
      return photo && deletePlatePhoto(at, photo.id);
    }),
  ],
  'writes a comment': [2, onLine((at, { number }) => commentOf(at, number))],
  'edits a comment': [
    2,
    onOne(standardComments, (at, { number }) => setCommentDetails(at, { html: `<p>${number}</p>` })),
  ],
  'chooses a comment': [
    2,
    onOne(standardComments, (at) =>
      changeComment(at, (comment) => ({ ...comment, is_selected: comment.is_selected === 1 ? 0 : 1 })),
    ),
  ],

  'answers "Inspection Details"': [
    2,
    onOne(detailPlaces, (at, { report, chance }) => {
      // The new tick is worked out from the report as read, not when the change is applied.
      // Applied to a newer report, it still sets that value instead of flipping whatever is there.
      const option = pick(chance, live(findControl(report, at, ANSWER)?.values));
      return (
        option && options.AddDescription(at, ANSWER, [options.chooseOption(option.uuid, !option.is_selected)])
      );
    }),
  ],
  'adds an option': [
    5,
    onLine((at, { report, chance }) => {
      // The text is drawn before the list is checked, so the step may come to nothing. With Cedar
      // in the list, drawing Cedar changes nothing and drawing Tin adds it.
      const text = chance.pick(TEXTS);
      // Looks only at the report as this phone read it. Equal texts still arise when two phones
      // add the same one apart from each other, or by renaming, which has no such check.
      const isRefused = optionsAt(report, at).some(({ value }) => value === text);
      return isRefused ? undefined : options.AddDescription(at, DESCRIPTION, [options.addOption(text)]);
    }),
  ],
  'chooses an option': [
    2,
    onLine((at, { report, chance }) => {
      // May pick an option that is ticked already, which the step then unticks.
      const option = pick(chance, optionsAt(report, at));
      if (!option) return undefined;
      return options.AddDescription(at, DESCRIPTION, [
        options.chooseOption(option.uuid, !option.is_selected),
      ]);
    }),
  ],
  'renames an option': [1, onOption((uuid, { chance }) => options.renameOption(uuid, chance.pick(TEXTS)))],
  'deletes an option': [1, onOption((uuid) => options.deleteOption(uuid))],
  'reorders options': [
    1,
    onLine((at, { report, chance }) =>
      options.AddDescription(at, DESCRIPTION, [
        options.reorderOptions(shuffled(chance, uuidsOf(optionsAt(report, at)))),
      ]),
    ),
  ],

  'adds a category': [
    1,
    onTemplate((template, { number }) =>
      appendCategories(template, [newCategory(`category-${number}`, `New category ${number}`)]),
    ),
  ],
  'renames a category': [2, onCategory((at, { number }) => setFields(at, { prompt: `Category ${number}` }))],
  'deletes a category': [1, onCategory((at) => setFields(at, { is_deleted: 1 }))],
  'reorders categories': [
    1,
    onTemplate((template, { report, chance }) =>
      reorderCategories({
        [template]: shuffled(chance, uuidsOf(live(findTemplate(report, { template })?.categories))),
      }),
    ),
  ],
  'writes an introduction': [
    2,
    onCategory((at, { report, number }) => {
      // Both versions are passed on, and they differ in the text only. Anything else in the
      // introduction goes along as it was when opened.
      const opened = introductionOf(report, at);
      return saveIntroduction(at, opened, { ...opened, text: `<p>Introduction ${number}</p>` });
    }),
  ],
  'edits locations': [
    3,
    onTemplate((template, { number }) =>
      changeTemplate({ template }, (old) => ({
        ...old,
        location_data: [{ value: `Room ${number}`, col: '1', order: '0' }],
      })),
    ),
  ],
  'fills in a form': [
    3,
    onForm((template, { chance, number }) => {
      // Drawn outside the inner function, so that the change fills the same field each time it is
      // applied. With two fields to choose from, saves of different people often meet in one.
      const merge_id = chance.pick(['owner', 'buyer']);
      return changePdfValue(template, merge_id, (old) => ({
        ...old,
        merge_id,
        type: 'Input/Text',
        value: `Value ${number}`,
      }));
    }),
  ],
  'adds an indicator': [
    1,
    ({ report, number }) => {
      // The guid is overwritten with one made from the number, so that playing a seed again gives
      // the same guid.
      const added = { ...newIndicator(report, `Indicator ${number}`, '#123456'), guid: `flag-${number}` };
      return saveIndicators({ added: [added], changed: {} });
    },
  ],
  'changes an indicator': [
    1,
    onOne(
      ({ inspectorFlagList }) => live(inspectorFlagList),
      ({ guid }, { chance, number }) =>
        saveIndicators({
          added: [],
          changed: { [guid]: chance.pick([{ name: `Renamed ${number}` }, { is_deleted: 1 }]) },
        }),
    ),
  ],

  'captions a photo': [
    4,
    (moment) => {
      // Draws from the photos without naming targets, unlike the deletion below. The caption is
      // laid over the item as it is when the change is applied, which keeps its other fields.
      const photo = anyPhoto(moment);
      const description = `Caption ${moment.number}`;
      return photo && changeMedia(photo.target, photo.id, (item) => ({ ...item, description }));
    },
  ],
  'deletes a photo': [
    1,
    (moment) => {
      // The second argument limits the choice to photos of lines, so this step leaves covers and
      // signatures alone.
      const photo = anyPhoto(moment, TARGETS.line(moment.report));
      return photo && deleteMedia(photo.target, [photo.id]);
    },
  ],
  'reorders photos': [
    1,
    onOne(withPhotos, (target, { report, chance }) => {
      // A list with fewer than two photos has no other order, so it is left as it is.
      const ids = mediaOf(report, target).map(({ id }) => id);
      return ids.length > 1 ? orderMedia(target, shuffled(chance, ids)) : undefined;
    }),
  ],
  'deletes from the media library': [1, onOne(deleteListOf, (entry) => deleteMediaFile(entry))],
};

/** What is done on Manage Templates. On a phone, the files of copied photos come into play. */
export const ARRANGEMENTS: Record<
  string,
  [weight: number, arrange: (moment: Moment) => Partial<Arrangement> | undefined]
> = {
  'renames a template': [
    2,
    ({ report, chance, number }) => ({
      names: { [chance.pick(templateKeys(report))]: `Template ${number}` },
    }),
  ],
  'reorders templates': [2, ({ report, chance }) => ({ order: shuffled(chance, templateKeys(report)) })],
  'removes a template': [
    1,
    ({ report, chance }) => {
      // At least two templates stay: of three keys one may go, of two none.
      const keys = templateKeys(report);
      return keys.length > 2 ? { removed: [chance.pick(keys)] } : undefined;
    },
  ],
};

/** The whole arrangement: what the step does, and the rest as the screen would show it. */
export const arrangementOf = (moment: Moment, does: string): Arrangement | undefined => {
  // A name that is not in ARRANGEMENTS gives undefined. Otherwise the spread comes last, so that
  // what the step does replaces the defaults. Removing b from a, b, c gives the order a, b, c with
  // b in removed: the removed key is still listed in the order.
  const changes = ARRANGEMENTS[does]?.[1](moment);
  return changes && { order: templateKeys(moment.report), names: {}, removed: [], ...changes };
};
