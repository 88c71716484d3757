/** What an inspector enters. Each function gives a changed copy: reports share their other nodes with the masters. */
import type { Record_, Value } from '../../contract.ts';
import { nodesIn } from '../../services/reportWriter/nodes.ts';
import { control, photo, ratings } from './nodes.ts';

/** One inspector's work on one report. */
export interface Visit {
  /** Makes identities and choices differ from those of other reports. */
  guid: string;
  /**
   * Date and time with one space between them; `formAnswers` puts a "T" in its place.
   */
  stamp: string;
  /**
   * Goes into `uploaded_by` of the visit's photos.
   */
  inspector: number;
}

/**
 * The identity comes from the visit's guid and `path`. Two photos of one visit need different
 * paths, or they share their uuids.
 */
export const photoOf = (visit: Visit, path: string, caption: string): Record_ => ({
  ...photo(`${visit.guid}/${path}`, caption, visit.stamp),
  uploaded_by: visit.inspector,
});

/**
 * Chooses without chance, so a new seeding gives the same answers. Guid "1001" and a uuid that
 * begins with "a" (code 97) give 1098, and 1098 % 2 is 0, the first choice. With no choices the
 * remainder is NaN and the result undefined.
 */
const pick = <T>({ guid }: Visit, node: Record_, choices: T[]): T | undefined =>
  choices[
    (Number.parseInt(guid, 10) + String(node.uuid ?? node.dropdown_uuid).charCodeAt(0)) % choices.length
  ];

/** `answers` has the data for each type of control; an option is chosen where there are options. */
function answered(visit: Visit, controls: Value | undefined, answers: Record<string, Value>): Record_[] {
  return nodesIn(controls).map((one) => {
    // Disabled controls keep their data and their old stamp.
    if (one.is_disabled) return one;
    const options = nodesIn(one.values);
    // The first two options are the candidates, so later ones in a plan are never selected here.
    // Without options this is undefined and `answers` decides.
    const chosen = pick(visit, one, options.slice(0, 2));
    const data = chosen ? [chosen.value ?? null] : answers[String(one.type)];
    // A type that `answers` lacks, such as Location, stays untouched. The test is for undefined
    // because null and empty values are valid data.
    if (data === undefined) return one;
    const updated_at = visit.stamp;
    const values = options.map((option) =>
      option === chosen ? { ...option, is_selected: true, updated_at } : option,
    );
    // `data` and the `is_selected` marks in `values` tell of the same choice and have to change
    // together.
    return { ...one, data, values, updated_at };
  });
}

/**
 * Selects the first value, or null where the list is empty. Nodes without dropdowns yield an empty
 * list.
 */
const chosenDropdowns = (dropdowns: Value | undefined): Value =>
  nodesIn(dropdowns).map((one) => ({ ...one, selected_value: (one.dropdowns_values as Value[])[0] ?? null }));

/**
 * Handles two shapes of comment. Those with a `prompt` come from a line plan and already have
 * controls for photo and rating; narrative ones have a `title`, dropdowns and no controls, so a
 * Media control is made for them.
 */
function chosenComment(visit: Visit, line: Record_, comment: Record_, rating: Value): Record_ {
  const path = `${String(line.uuid)}/${String(comment.uuid)}`;
  // The path joins line and comment, which keeps this photo apart from the one of the line itself.
  const Media = [photoOf(visit, path, String(comment.prompt ?? comment.title))];
  const chosen = { ...comment, is_selected: 1, updated_at: visit.stamp };
  if (comment.prompt) {
    const answers = { Media, Rating: [rating] };
    return { ...chosen, comment_input_controls: answered(visit, comment.comment_input_controls, answers) };
  }
  // A narrative comment carries its own summary rating, so `rating` is not used on this way.
  return {
    ...chosen,
    is_selected_updated_at: visit.stamp,
    comment_dropdowns: chosenDropdowns(comment.comment_dropdowns),
    summary_comment_dropdowns: chosenDropdowns(comment.summary_comment_dropdowns),
    comment_input_controls: answered(
      visit,
      [control(path, { type: 'Media', prompt: 'Add Media' }, 'comment')],
      { Media },
    ),
  };
}

/** The first line of a category gets a photo, and every third one a finding with a photo. */
function filledLine(visit: Visit, line: Record_, index: number): Record_ {
  const comments = nodesIn(line.comments);
  const finding = index % 3 === 0 ? comments[0] : undefined;
  // The line takes over the finding's rating, so that the two agree. Without a finding, or with
  // one that names no rating, as narrative comments do, the line is serviceable.
  const rating = Object.values(ratings).find(({ Id }) => Id === finding?.defaultRating_id) ?? ratings.fine;
  const hasPlate = nodesIn(line.line_input_controls).some(({ type }) => type === 'Nameplate');
  const caption = String(line.prompt);
  // Model and serial number are cut from the line's number: 123456789 gives "HV-1234" and
  // "19456789". The three possible photos have different paths, so their identities differ.
  return {
    ...line,
    line_input_controls: answered(visit, line.line_input_controls, {
      Rating: [rating],
      TextBox: 'Southeast',
      Temperature: { value: '74', type: '°F' },
      ...(index === 0 && {
        Media: [{ ...photoOf(visit, String(line.uuid), caption), description: caption }],
      }),
      ...(hasPlate && {
        Nameplate: {
          modelNumber: `HV-${String(line.line_id).slice(0, 4)}`,
          serialNumber: `19${String(line.line_id).slice(-6)}`,
          image: photoOf(visit, `${String(line.uuid)}/plate`, `${caption} label`),
        },
      }),
    }),
    comments: comments.map((one) => (one === finding ? chosenComment(visit, line, one, rating) : one)),
  };
}

/**
 * The order matters, because `filled` keeps entries from the front. With a share of 0.5, the first
 * six of the twelve stay, up to `garage_mud_tubes`, and the signature is left out.
 */
const formAnswers = (visit: Visit): [id: string, type: string, value: Value][] => [
  ['inspection_date', 'Input/Date', `${visit.stamp.replace(' ', 'T')}.000Z`],
  ['structures', 'Input/Text', 'House and attached garage'],
  ['year_built', 'Input/Year', '1987'],
  ['foundation', 'Radio', 'Slab'],
  ['evidence_found', 'Layout/ExpandingCheckBox', true],
  ['garage_mud_tubes', 'CheckBox', true],
  ['insect', 'Radio', 'Subterranean termites'],
  ['evidence_notes', 'Input/Multiline', 'Two mud tubes rise from the slab joint behind the water heater.'],
  ['garage_treat', 'CheckBox', true],
  ['evidence_photos', 'MediaUploader', [photoOf(visit, 'mud tubes', 'Mud tubes in the garage')]],
  ['signed_on', 'Input/Date', `${visit.stamp.replace(' ', 'T')}.000Z`],
  [
    'inspector_signature',
    'Signature/Inspector',
    { ...photo(`${visit.guid}/signature`, 'Inspector', visit.stamp, 'signatures'), typeOfSign: 'keyboard' },
  ],
];

/** The template with the first `share` of its categories or form values filled in. */
export function filled(visit: Visit, template: Record_, share: number): Record_ {
  // Rounds down: of five categories, a share of 0.5 fills two. Share 0 fills none and 1 fills all.
  const isDone = (index: number, all: unknown[]) => index < Math.floor(all.length * share);
  // Forms hold their answers in one flat list, `pdf_data`, and not inside categories, so they
  // return early.
  if (template.is_pdf_template) {
    const pdf_data = formAnswers(visit)
      .filter((_, index, all) => isDone(index, all))
      .map(([merge_id, type, value]) => ({
        ...{ template_id: template.template_id ?? null, type, merge_id, value, updated_at: visit.stamp },
      }));
    return { ...template, pdf_data };
  }
  // Categories past the share are passed on as the same objects as in the template. Whoever
  // changes the result in place has to clone it first, as `withPapers` does.
  const categories = nodesIn(template.categories).map((category, index, all) =>
    isDone(index, all)
      ? {
          ...category,
          updated_at: visit.stamp,
          introductory_text_dropdowns: chosenDropdowns(category.introductory_text_dropdowns),
          lines: nodesIn(category.lines).map((line, lineIndex) => filledLine(visit, line, lineIndex)),
        }
      : category,
  );
  return { ...template, categories };
}
