/** Builds master templates from short plans. Identities come from a node's path, so they are the same each time. */
import { hash } from 'node:crypto';
import type { Record_, Value } from '../../contract.ts';
import type { SampleKind } from '../../services/reportWriter/bucket.ts';

/** Earlier than any moment at which the services are used, so that every edit is later. */
export const written = '2023-03-06 15:00:00';
/**
 * Spread into nodes ahead of a plan's own `fields`, so that a plan can override them.
 */
export const stamps = { is_deleted: 0, created_at: written, updated_at: written };

/**
 * Shapes 30 digits of a SHA-256 hash as a version 4 UUID: the fixed "4" and "8" stand where
 * version and variant belong. The same path gives the same result, so renaming anything in a path
 * changes the identity of that node and of those below it.
 */
export function uuidOf(path: string): string {
  const hex = hash('sha256', path);
  return `${hex.slice(0, 8)}-${hex.slice(8, 12)}-4${hex.slice(12, 15)}-8${hex.slice(15, 18)}-${hex.slice(18, 30)}`;
}

/** `uuid`, and the service's number for the node under the given name. */
export function identity(path: string, numberField: string): Record_ {
  // Seven hex digits reach at most 268435455, which fits a signed 32-bit integer. A uuid that
  // begins with "0000010" gives 16.
  const uuid = uuidOf(path);
  return { uuid, [numberField]: Number.parseInt(uuid.slice(0, 7), 16) };
}

/**
 * The order is that of `rating_data` in each master. Comments refer to a rating by `Id`, and
 * `filledLine` looks it up that way.
 */
export const ratings = {
  fine: { Id: 1, Name: 'Serviceable', Color: '#2E9E5B', include_in_summary: 0 },
  watch: { Id: 2, Name: 'Maintain', Color: '#E0A100', include_in_summary: 0 },
  repair: { Id: 3, Name: 'Repair or Replace', Color: '#E10000', include_in_summary: 1 },
  unseen: { Id: 4, Name: 'Not Inspected', Color: '#7E7E7E', include_in_summary: 0 },
};

/**
 * Each string is one column. `col` counts from 1 and `order` from 0 within its column, both as
 * text: Kitchen has col "3" and order "0".
 */
const locations = [
  'Front, Rear, Left Side, Right Side, North, South, East, West',
  'First Floor, Second Floor, Attic, Crawl Space, Garage, Exterior',
  'Kitchen, Living Room, Dining Room, Primary Bedroom, Bedroom, Primary Bathroom, Hall Bathroom, Laundry, Hallway',
].flatMap((column, index) =>
  column.split(', ').map((value, order) => ({ value, col: String(index + 1), order: String(order) })),
);

/**
 * Masters offer the first two of these, and `withPapers` refers to the second by its position, so
 * the order matters.
 */
export const flags = [
  ['Come back to this', '#E0A100'],
  ['Show the client', '#0F75BC'],
  ['Needs a photo', '#6B4C9A'],
].map(([name = '', color_code = ''], index) => ({
  guid: uuidOf(`flag/${name}`),
  name,
  color_code,
  order: index + 1,
  ...stamps,
}));

/**
 * A path relative to the store of sample files: kind "photos" and name "Roof.png" give
 * "samples/photos/Roof.png".
 */
export const samplePath = (kind: SampleKind, name: string): string => `samples/${kind}/${name}`;
/**
 * A run of other characters becomes one hyphen, with none left at either end: "Mud tubes (garage)"
 * gives "Mud-tubes-garage.png". Captions that differ only in punctuation share a file name.
 */
export const fileName = (caption: string, ending: string): string =>
  `${caption.replace(/[^A-Za-z0-9]+/g, '-').replace(/^-|-$/g, '')}.${ending}`;

/** An uploaded photo; the service draws it when it is asked for. */
export function photo(path: string, caption: string, stamp: string, kind: SampleKind = 'photos'): Record_ {
  const name = fileName(caption, 'png');
  // The file lay on the phone that took it; no other phone has it.
  const local = `file:///data/inspections/${name}`;
  // Two identities from one path: `uuid` stands for the file and `id` for its use in a report.
  // Only photos have separate thumbnails; other kinds show the picture itself.
  return {
    id: uuidOf(`${path}/use`),
    uuid: uuidOf(`${path}/file`),
    ...{ name, orginName: name, type: 'image/png', filetype: 'image', online: 'online' },
    ...{ url: local, newUrl: local, localUrl: local, OriginlocalUrl: null, OriginUrl: '' },
    onlineUrl: samplePath(kind, name),
    thumbnail: samplePath(kind === 'photos' ? 'thumbnails' : kind, name),
    ...{ description: '', edited: false, editCount: 0, size: 9000 },
    ...{ is_deleted: 0, created_at: stamp, updated_at: stamp },
  };
}

/**
 * Types whose blank answer is an object; other types start with an empty list. Controls of a type
 * share the object, so answers have to replace it rather than write into it.
 */
const blankData: Record<string, Value> = {
  Nameplate: { modelNumber: '', serialNumber: '', image: null },
  Temperature: { value: null, type: null },
};

/**
 * The short form from which `control` builds a node. Prompt and type are both part of the node's
 * identity.
 */
interface ControlPlan {
  type: string;
  /**
   * The type serves as the prompt when this is missing.
   */
  prompt?: string;
  /** Separated by commas. */
  options?: string;
  /**
   * Spread last, so it can replace any field of the finished control.
   */
  fields?: Record_;
}

/**
 * `of` names the number field: "line" gives `line_input_control_id` and "comment" gives
 * `comment_input_control_id`.
 */
export function control(
  owner: string,
  { type, prompt = type, options, fields }: ControlPlan,
  of = 'line',
): Record_ {
  // Controls of one owner need a different type or prompt, or they get the same identity.
  const path = `${owner}/${type}/${prompt}`;
  return {
    ...identity(path, `${of}_input_control_id`),
    type,
    prompt,
    values: (options?.split(', ') ?? []).map((value, order) => ({
      uuid: uuidOf(`${path}/${value}`),
      value,
      is_selected: false,
      order,
      ...stamps,
    })),
    data: blankData[type] ?? [],
    is_disabled: 0,
    ...stamps,
    ...fields,
  };
}

/** "Title: what was seen, why it matters and what to do." A title that begins with "!" asks for a repair. */
export function readFinding(finding: string): { title: string; text: string; isDefect: boolean } {
  // The title ends at the first ": ", and later colons stay in the text. "!Loose rail: It moves:
  // fix it" is a defect titled "Loose rail" with the text "It moves: fix it". A string without ":
  // " gives an empty title and text.
  const [, mark, title = '', text = ''] = /^(!?)(.*?): (.*)$/s.exec(finding) ?? [];
  return { title, text, isDefect: Boolean(mark) };
}

function comment(line: string, finding: string, index: number): Record_ {
  const { title, text, isDefect } = readFinding(finding);
  // The title identifies the finding, so titles must differ within a line.
  const path = `${line}/${title}`;
  // A defect starts with rating 3, anything else with 2. `filledLine` later copies that rating to
  // the line when it selects the comment.
  return {
    ...identity(path, 'comment_id'),
    prompt: title,
    recommendation: `<p>${text}</p>`,
    is_mannual_prompt: 1,
    is_selected: 0,
    defaultRating_id: (isDefect ? ratings.repair : ratings.watch).Id,
    default_location: '',
    order: index + 1,
    add_to_template: false,
    comment_input_controls: [
      { type: 'Rating' },
      { type: 'Location' },
      { type: 'Media', prompt: 'Add Media' },
    ].map((plan) => control(path, plan, 'comment')),
    ...stamps,
  };
}

interface LinePlan {
  name: string;
  /** The options of its "Description". */
  is?: string;
  /** Further controls; one of the usual types takes the usual one's place. */
  more?: ControlPlan[];
  /**
   * Written in the form that `readFinding` takes apart.
   */
  findings?: string[];
  /**
   * Replaces whole fields of the finished line; `inspectionDetails` swaps the entire list of
   * controls this way.
   */
  fields?: Record_;
}

const usualControls = ['Rating', 'Location', 'Information', 'Media'];

function line(
  category: string,
  { name, is, more = [], findings = [], fields }: LinePlan,
  order: number,
): Record_ {
  const path = `${category}/${name}`;
  // Leaves out a usual control when the plan brings one of that type, so a line doesn't end up
  // with both.
  const usual = usualControls
    .filter((type) => !more.some((plan) => plan.type === type))
    .map((type) => ({ type }));
  // The description comes first, then the plan's own controls, then what is left of the usual
  // ones. A plan with its own Media gets Media, Rating, Location, Information.
  const plans = [...(is ? [{ type: 'Description', options: is }] : []), ...more, ...usual];
  return {
    ...identity(path, 'line_id'),
    prompt: name,
    order,
    defaultRating_id: 1,
    default_location: '',
    optional: 0,
    is_completed: false,
    is_printable: true,
    inspector_flagging_guids: [],
    line_input_controls: plans.map((plan) => control(path, plan)),
    comments: findings.map((finding, index) => comment(path, finding, index)),
    ...stamps,
    ...fields,
  };
}

export interface CategoryPlan {
  name: string;
  lines?: LinePlan[];
  fields?: Record_;
}

function category(master: string, { name, lines = [], fields }: CategoryPlan, order: number): Record_ {
  // The master's name begins the path, so one plan used in two masters gives nodes with different
  // identities.
  const path = `${master}/${name}`;
  return {
    ...identity(path, 'category_id'),
    prompt: name,
    order,
    is_inspection_details: 0,
    optional: 0,
    is_completed: false,
    is_printable: true,
    is_selected: 1,
    inspector_flagging_guids: [],
    introductory_text: null,
    introductory_text_dropdowns: [],
    introductory_text_media: [],
    lines: lines.map((plan, index) => line(path, plan, index)),
    ...stamps,
    ...fields,
  };
}

/**
 * Template names must be unique, since `guid`, `uuid` and the identities of the nodes below come
 * from the name and not from `template_id`.
 */
export function master(
  template_id: number,
  name: string,
  plans: CategoryPlan[],
  fields: Record_ = {},
): Record_ {
  // Categories carry the number of their template, which `category` itself doesn't know.
  const categories = plans.map((plan, index) => ({ ...category(name, plan, index), template_id }));
  // A form passes `pdf_categories` in `fields` and then gets no `categories`. `fields` comes last,
  // so it can also switch on flags such as `is_pdf_template`.
  return {
    guid: uuidOf(`${name}/guid`),
    uuid: uuidOf(`${name}/uuid`),
    template_id,
    name,
    created_at: written,
    updated_at: written,
    deleted_at: null,
    ...{ is_active: 1, is_texas: 0, is_pdf_template: 0, is_narrative_template: 0, is_hip_template: 0 },
    location_data: locations,
    rating_data: Object.values(ratings),
    inspector_flag_list: flags.slice(0, 2),
    ...(!fields.pdf_categories && { categories }),
    ...fields,
  };
}

/** The first category of a report, with one line of each answer format. */
export const inspectionDetails = (template: string): CategoryPlan => ({
  name: 'Inspection Details',
  fields: { is_inspection_details: 1 },
  lines: [
    {
      type: 'CheckBox',
      prompt: 'In Attendance',
      options: "Client, Buyer's Agent, Seller, Seller's Agent, Tenant",
    },
    { type: 'CheckBox', prompt: 'Weather', options: 'Clear, Cloudy, Rain, Recent Rain, Snow' },
    { type: 'Temperature', prompt: 'Outdoor Temperature' },
    { type: 'TextBox', prompt: 'Front Door Faces' },
  ].map((plan) => ({
    name: plan.prompt,
    fields: {
      type: plan.type,
      default_location: null,
      line_input_controls: [control(`${template}/Inspection Details`, plan)],
    },
  })),
});
