/*
 * Builds report trees in memory, without touching storage. The small builders nest: controls and
 * comments go into lines, lines into categories, categories into templates, and templates into
 * `reportOf`. Each spreads `more` last, so a caller can override any default. `sampleReport`
 * composes a small fixed tree that the exported places point into, while `largeReport` repeats a
 * block until it nears a wanted size.
 */
import type { Place } from '../../report_writer/document/find';
import type {
  InputControl,
  InspectionTemplate,
  LineComment,
  MediaItem,
  Report,
  ReportCategory,
  ReportLine,
} from '../../report_writer/document/types';

/* Builders of a report's nodes. A node's identity is also its name, so that a failing test is easy to read. */

export const GUID = '5b1f0c52-7d0e-4a51-9c3a-0f6d2e8b4a10';
export const OLD_STAMP = '2020-01-01 10:00:00';

/**
 * Spread into nodes before `more`, so that a caller can still mark one as deleted or give it a
 * newer time.
 */
const stamped = { is_deleted: 0, updated_at: OLD_STAMP };

/**
 * `photo('a')` has the uuid `file-a` and the name `a.jpg`. The id and the uuid differ, so mixing
 * them up shows.
 */
export const photo = (id: string, more: Partial<MediaItem> = {}): MediaItem => ({
  id,
  uuid: `file-${id}`,
  name: `${id}.jpg`,
  type: 'image/jpg',
  filetype: 'image',
  online: 'offline',
  edited: false,
  description: '',
  ...stamped,
  ...more,
});

/**
 * The type also serves as the uuid, so two controls of one type on the same line need a `uuid` in
 * `more`.
 */
export const control = (type: string, more: Partial<InputControl> = {}): InputControl => ({
  uuid: type,
  type,
  prompt: type,
  values: [],
  data: [],
  ...stamped,
  ...more,
});

export const comment = (uuid: string, more: Partial<LineComment> = {}): LineComment => ({
  uuid,
  prompt: uuid,
  recommendation: `<p>${uuid}</p>`,
  is_selected: 0,
  comment_input_controls: [],
  ...stamped,
  ...more,
});

export const line = (uuid: string, more: Partial<ReportLine> = {}): ReportLine => ({
  uuid,
  prompt: uuid,
  line_input_controls: [],
  comments: [],
  ...stamped,
  ...more,
});

/**
 * Returns copies that count up from `first`. The node is spread after `order`, so an order of its
 * own wins: from 1, two plain nodes get 1 and 2, but a first node with order 5 keeps 5.
 */
const numbered = <Node extends object>(nodes: Node[], first: number): Node[] =>
  nodes.map((node, index) => ({ order: first + index, ...node }));

/**
 * Lines count from 0. Lines passed through `more` replace the numbered ones and are not numbered.
 */
export const category = (
  uuid: string,
  lines: ReportLine[] = [],
  more: Partial<ReportCategory> = {},
): ReportCategory => ({
  uuid,
  prompt: uuid,
  is_inspection_details: 0,
  optional: 0,
  lines: numbered(lines, 0),
  ...stamped,
  ...more,
});

/**
 * The guid `Home` gives the ids `id-Home` and `master-Home`. Categories count from 0.
 */
export const template = (
  guid: string,
  categories: ReportCategory[] = [],
  more: Partial<InspectionTemplate> = {},
): InspectionTemplate => ({
  template_guid: guid,
  template_id: `id-${guid}`,
  template_uuid: `master-${guid}`,
  name: guid,
  location_data: [],
  rating_data: [],
  categories: numbered(categories, 0),
  ...stamped,
  ...more,
});

/**
 * Templates count from 1, unlike lines and categories: in the sample, Home is 1, Story 2 and Form
 * 3. The guid is the same for each report unless `more` sets one.
 */
export const reportOf = (templates: InspectionTemplate[], more: Partial<Report> = {}): Report => ({
  guid: GUID,
  status: 3,
  attachments: [],
  inspectorFlagList: [],
  inspectiontemplates: numbered(templates, 1),
  ...more,
});

/** Places in `sampleReport`. */
export const WEATHER: Place = { template: 'Home', category: 'Inspection Details', line: 'Weather' };
/**
 * The parts repeat the identities given to the builders in `sampleReport`; change them in both
 * spots, or the place finds nothing.
 */
export const SHINGLES: Place = { template: 'Home', category: 'Roof', line: 'Shingles' };
export const GUTTERS: Place = { template: 'Home', category: 'Roof', line: 'Gutters' };
export const INSULATION: Place = { template: 'Home', category: 'Attic', line: 'Insulation' };
export const DECK: Place = { template: 'Story', category: 'Outside', line: 'Deck' };

/** A standard template "Home", a narrative one "Story" and a PDF form "Form". */
export function sampleReport(more: Partial<Report> = {}): Report {
  const options = (...texts: string[]) =>
    texts.map((value) => ({ uuid: value, value, is_selected: false, ...stamped }));
  const weather = line('Weather', {
    type: 'CheckBox',
    line_input_controls: [control('CheckBox', { values: options('Sunny', 'Rain') })],
  });
  // Comments count from 1: Cracked is 1 and Moss is 2.
  const shingles = line('Shingles', {
    line_input_controls: [control('Description', { values: options('Asphalt', 'Slate') })],
    comments: numbered([comment('Cracked'), comment('Moss')], 1),
  });
  // A comment in a narrative template has a title and `comment_text` instead of a prompt and
  // recommendation, so `comment` cannot build it.
  const deck = line('Deck', {
    comments: [
      {
        uuid: 'Rot',
        title: 'Rot',
        comment_text: '<p>Soft boards.</p>',
        comment_dropdowns: [],
        is_selected: 0,
        ...stamped,
      },
    ],
  });
  const owner = { uuid: 'owner', type: 'Input/Text', label: 'Owner', merge_id: 'owner', order: 1 };
  // In the form, `categories: undefined` overrides the empty list from `template`, and JSON then
  // leaves the key out. Its content is under `pdf_categories`.
  return reportOf(
    [
      template('Home', [
        category('Inspection Details', [weather], { is_inspection_details: 1 }),
        category('Roof', [shingles, line('Gutters')]),
        category('Attic', [line('Insulation')]),
      ]),
      template('Story', [category('Outside', [deck])], { is_narrative_template: 1 }),
      template('Form', [], {
        is_pdf_template: 1,
        categories: undefined,
        pdf_categories: [{ ...category('General'), type: 1, elements: [owner] }],
        pdf_data: [],
      }),
    ],
    more,
  );
}

/** A report of about that many megabytes: categories "c0", "c1" … of the lines "l0" to "l19", in template "Large". */
export function largeReport(megabytes: number, more: Partial<Report> = {}): Report {
  // Calls `make` anew for each index, so no two places in the tree share a node.
  const times = <T>(count: number, make: (index: number) => T) =>
    Array.from({ length: count }, (_, index) => make(index));
  // The sentence with its space has 41 characters, so seven of them and the tags make 294.
  const recommendation = `<p>${'The flashing is loose and lets water in. '.repeat(7)}</p>`;
  // One block has 20 lines of 10 comments each. The 200 recommendations alone come to 58,800
  // characters.
  const lines = () =>
    times(20, (index) =>
      line(`l${index}`, {
        line_input_controls: [control('Media', { data: [photo(`p${index}`)] }), control('Rating')],
        comments: times(10, (order) => comment(`k${order}`, { recommendation, order: order + 1 })),
      }),
    );
  // Divides the wanted size by the length of one block as JSON. If a block took 100,000
  // characters, 2 megabytes would give 20 categories. The categories' own fields are not counted,
  // and a size below half a block rounds to no categories.
  const count = Math.round((megabytes * 1e6) / JSON.stringify(lines()).length);
  return reportOf(
    [
      template(
        'Large',
        times(count, (index) => category(`c${index}`, lines())),
      ),
    ],
    more,
  );
}
