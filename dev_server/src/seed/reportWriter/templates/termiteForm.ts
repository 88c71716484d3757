/** A form with every kind of element. */
import type { Record_ } from '../../../contract.ts';
import { identity, master, stamps, uuidOf } from '../nodes.ts';

/**
 * This text is the prefix of what goes into uuidOf and identity below, as well as the name of the
 * form. Renaming the form therefore changes the input of every identity in it.
 */
const name = 'Termite Form';

/**
 * Orders count from 1 within one list. The elements are copied, so the originals stay without an
 * order, and an order already present would be replaced.
 */
const numbered = (elements: Record_[]) => elements.map((one, index) => ({ ...one, order: index + 1 }));

/**
 * The uuid is computed from the merge_id, so a merge_id must be unique in the whole form, also
 * across categories and nested groups. The extra fields are spread last and win over the defaults:
 * company_name gets its text in place of the null value, and a holder gets its children in place
 * of the empty list.
 */
const element = (type: string, merge_id: string, label: string, fields: Record_ = {}): Record_ => ({
  uuid: uuidOf(`${name}/${merge_id}`),
  ...{ type, label, merge_id, value: null, elements: [], ...stamps },
  ...fields,
});

/**
 * Children are numbered afresh in each holder. The inner box 'treated_before' numbers its own two
 * children 1 and 2, and is itself number 3 in 'evidence_found'.
 */
const holder = (type: string, id: string, label: string, children: Record_[]) =>
  element(`Layout/${type}`, id, label, { elements: numbered(children) });

/**
 * The elements of a radio are its choices as plain strings, so they must not go through
 * numbered(), which expects records.
 */
const radio = (id: string, label: string, elements: string[]) => element('Radio', id, label, { elements });

/**
 * The key is the title of a table row and the value its longer text. The first word of the value
 * begins the merge_id of each checkbox in the row, as in 'attic_live_insects', so no two areas may
 * start with the same word.
 */
const areas = { A: 'Attic', G: 'Garage', K: 'Kitchen and bathrooms', F: 'Foundation and crawl space' };
/**
 * The first four columns fall under 'Evidence' and the others under 'Advice', by index. With the
 * column for the area a row has 7 cells, so the table has 6 rows and 42 cells. Only the first
 * space of a title becomes an underscore in the merge_id, which suffices for titles of up to two
 * words.
 */
const columns = ['Live insects', 'Mud tubes', 'Exit holes', 'Damage', 'Treat', 'Repair'];

/** Two rows of headings and a row for each area; column 0 names the area. */
const cells: Record_[] = [
  [{ type: 0 }, ...columns.map((_, index) => ({ type: 2, title: index < 4 ? 'Evidence' : 'Advice' }))],
  [{ type: 0 }, ...columns.map((title) => ({ type: 3, title }))],
  ...Object.entries(areas).map(([title, onHove]) => [
    { type: 1, title, onHove },
    ...columns.map((column) => ({
      type: 4,
      input_type: 'CheckBox',
      merge_id: `${onHove.split(' ')[0]}_${column.replace(' ', '_')}`.toLowerCase(),
      value: false,
    })),
  ]),
].flatMap((cellsOfRow, row) =>
  cellsOfRow.map((cell, col) => ({
    uuid: uuidOf(`${name}/cell ${row} ${col}`),
    row,
    col,
    title: '',
    ...cell,
  })),
);

/**
 * The prompt is part of the identity of a category, so prompts must differ. The outbuildings table
 * takes the first 14 cells, which are the two heading rows of 7; that number has to change along
 * with the columns.
 */
const categories: [prompt: string, type: number, information: string, elements: Record_[]][] = [
  [
    'Property',
    1,
    'Describe the buildings that were inspected.',
    [
      element('Input/Date', 'inspection_date', 'Date of inspection'),
      element('Input/Text', 'company_name', 'Inspection company', { value: 'Harborview Inspections' }),
      element('Input/Text', 'structures', 'Buildings inspected'),
      holder('Group', 'building', 'Main building', [
        element('Input/Year', 'year_built', 'Year built'),
        element('Input/Number', 'floor_area', 'Floor area in square feet'),
        radio('foundation', 'Foundation', ['Slab', 'Pier and beam', 'Basement']),
      ]),
      element('Divider', 'property_rule', ''),
      element('CheckBox', 'occupied', 'The house is furnished and occupied'),
    ],
  ],
  [
    'Findings',
    2,
    '',
    [
      element(
        'InformationText/Plain',
        'findings_note',
        'Record only what was visible on the day of the inspection.',
      ),
      holder('ExpandingCheckBox', 'evidence_found', 'Evidence of wood-destroying insects', [
        radio('insect', 'Insect', ['Subterranean termites', 'Drywood termites', 'Carpenter ants', 'Beetles']),
        element('Input/Multiline', 'evidence_notes', 'What was seen, and where'),
        holder('ExpandingCheckBox', 'treated_before', 'Signs of an earlier treatment', [
          element('Input/Year', 'treatment_year', 'Year of the treatment'),
          element('CheckBox', 'warranty_seen', 'The seller showed a warranty'),
        ]),
      ]),
      element('Layout/Table', 'table_v1', 'Findings by area', { elements: cells }),
      element('Layout/Table', 'table_outbuildings', 'Findings in outbuildings', {
        elements: cells.slice(0, 14),
      }),
      element('MediaUploader', 'evidence_photos', 'Photos of the evidence'),
    ],
  ],
  [
    'Limits of This Inspection',
    3,
    '',
    [
      element('InformationText/Html', 'limits', '', {
        value:
          '<p>The inspector looked at and probed the wood that could be reached. <b>Walls, floors and stored goods were not opened or moved</b>, and insects may be active behind them.</p><p>This form is <u>not a warranty</u>. Have the house inspected every year.</p>',
      }),
    ],
  ],
  [
    'Signatures',
    1,
    '',
    [
      element('Signature/Inspector', 'inspector_signature', 'Inspector'),
      element('Signature/Any', 'client_signature', 'Client'),
      element('Input/Date', 'signed_on', 'Date signed'),
    ],
  ],
];

/**
 * Categories are ordered from 0, but the elements in each from 1. Each call makes new categories
 * and new top-level elements, while the nested ones are shared between calls, so a caller should
 * not change them in place.
 */
export const termiteForm = (): Record_ =>
  master(4, name, [], {
    is_pdf_template: 1,
    pdf_categories: categories.map(([prompt, type, information_text, elements], order) => ({
      ...identity(`${name}/${prompt}`, 'category_id'),
      ...{ prompt, type, order, information_text, elements: numbered(elements), lines: [] },
      ...{ is_inspection_details: 0, optional: 0, inspector_flagging_guids: [], ...stamps },
    })),
  });
