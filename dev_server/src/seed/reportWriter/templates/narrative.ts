/** A template written as prose, with dropdowns and text boxes in its sentences. */
import type { Record_ } from '../../../contract.ts';
import { type CategoryPlan, flags, inspectionDetails, master, photo, uuidOf, written } from '../nodes.ts';
import { narrativeComment, type Prose, tagOf, withFields } from '../prose.ts';

/**
 * Serves both as the name of the template and as the first part of the keys given to `withFields`,
 * `photo` and `narrativeComment`. Renaming the template therefore changes all those keys as well.
 */
const name = 'Narrative Home';

/**
 * Builds one category whose remarks are in `fields.comments` of each line, not in `findings` as in
 * the other templates. Lines keep the order in which they are written, but a repeated name would
 * replace the earlier entry. `tag` is the default for each comment: since `prose` is spread after
 * it, a `tag` in the prose would win. The key of a comment has the line but not the section, so
 * line names should differ across sections. Only the title "Roof" adds a photo; for other titles
 * `false` is spread, which adds nothing.
 */
function section(
  title: string,
  tag: string,
  introduction: string,
  lines: Record<string, Prose[]>,
): CategoryPlan {
  // One call yields both the text and its dropdowns, and they are stored side by side in two
  // fields. Take both from the same call, so that the list belongs to the text that refers to it.
  const { text, dropdowns } = withFields(`${name}/${title}`, introduction);
  return {
    name: title,
    fields: {
      introductory_text: text,
      introductory_text_dropdowns: dropdowns,
      category_tags: [{ tag_id: tagOf(tag).id }],
      ...(title === 'Roof' && {
        introductory_text_media: [photo(`${name}/Roof`, 'Parts of a roof', written, 'template-editor')],
      }),
    },
    lines: Object.entries(lines).map(([line, comments]) => ({
      name: line,
      fields: {
        line_input_controls: [],
        comments: comments.map((prose) => narrativeComment(`${name}/${line}`, { tag, ...prose })),
      },
    })),
  };
}

/**
 * In these strings, braces with bars hold the choices of a dropdown, and braces with a colon hold
 * a label and a value. `{Area:20}` starts with 20, while `{Years:}` starts empty. The introduction
 * to Plumbing has no braces, which covers text without any fields. `summary` may be left out, as
 * in four of the nine comments. In "Water temperatures" the text boxes stand in table cells and
 * the dropdown stands between two paragraphs, so code that reads these texts cannot count on a
 * field being inside a paragraph.
 */
const sections = (): CategoryPlan[] => [
  section(
    'Roof',
    'Roof',
    '<p>The roof was inspected {from its surface|from a ladder at the eaves|from the ground}. It is about {Age in years:} years old.</p>',
    {
      'Roof Covering': [
        {
          title: 'Damaged shingles',
          text: '<p>{A few|Several|Many} shingles on the {front|rear|left|right} slope are <strong>{cracked|curled|missing}</strong>. Water can reach the deck there. Have a roofer repair about {Area:20} square feet.</p>',
          summary: '<p>Repair the shingles on the {front|rear|left|right} slope within {Days:30} days.</p>',
          rating: 'Repair',
        },
        {
          title: 'Remaining life',
          text: '<p>The covering shows {light|moderate|XXX heavy|severe} wear for its age. Plan to replace it in about {Years:} years.</p>',
          rating: 'Monitor',
        },
      ],
      Gutters: [
        {
          title: 'Gutters hold water',
          text: '<p>Water stands in the gutter at the {front|rear|garage}. Its weight pulls the hangers out of the fascia. Have the run rehung with a fall toward the downspout.</p>',
          summary: '<p>Rehang the sagging gutter.</p>',
          rating: 'Maintenance',
        },
      ],
    },
  ),
  section(
    'Electrical',
    'Electrical',
    '<p>The service is rated at {100|150|200} amps. The main disconnect is {in the garage|beside the meter|in the laundry}.</p>',
    {
      Panel: [
        {
          title: 'Overheated connection',
          text: '<p>The insulation at breaker {Breaker number:} is {discolored|melted}. <strong>A loose connection can start a fire.</strong> Leave the circuit off until an electrician has repaired it.</p>',
          summary: '<p>Have an electrician repair the overheated connection {today|before closing}.</p>',
          rating: 'Safety',
        },
      ],
      Receptacles: [
        {
          title: 'No shock protection',
          text: '<p>The receptacles in the {kitchen|bathroom|garage} did not trip when tested. Near water this is a shock hazard. Have an electrician add ground-fault protection.</p>',
          summary: '<p>Add ground-fault protection.</p>',
          rating: 'Safety',
        },
        {
          // The dropdown has no entry, as in a comment that was saved to its template.
          title: 'Dead receptacle',
          text: `<p>A receptacle in the [dropdown ${uuidOf('a dropdown without entry')}] had no power. A loose wire may be the cause. Have an electrician trace the circuit.</p>`,
          rating: 'Repair',
        },
      ],
    },
  ),
  section(
    'Plumbing',
    'Plumbing',
    '<p>Water was run at every fixture for several minutes. Buried pipes cannot be seen and were not inspected.</p>',
    {
      'Water Supply': [
        {
          // The first text box has no id, the second no value.
          title: 'High water pressure',
          text: `<p>The pressure was [textbox value:95;label:Pressure] psi at the [textbox id:${uuidOf('a text box without value')};label:Faucet] faucet. More than 80 psi wears out hoses and valves. Have a plumber fit a pressure regulator.</p>`,
          rating: 'Repair',
        },
      ],
      'Water Heater': [
        {
          // Markup as the office's web editor writes it.
          title: 'Water temperatures',
          text: '<div id="readings"><font color="#0F75BC" face="Arial">Measured&nbsp;at&nbsp;the&nbsp;taps:</font></div><table border="1"><tbody><tr><th>Room</th><th>°F</th></tr><tr><td>Kitchen</td><td>{Kitchen:128}</td></tr><tr><td>Hall bathroom</td><td>{Bathroom:126}</td></tr></tbody></table><p>Water above 120&nbsp;°F can scald a child.</p>{Lower the thermostat.|Fit a mixing valve.}<p>Measure again a day later.<br></p>',
          summary: '<p>The hot water reaches {Highest:128}&nbsp;°F.</p>',
          rating: 'Safety',
        },
        {
          title: 'Age of the heater',
          text: '<p>The {gas|electric} water heater was made in {Year:}. Tanks commonly last ten to twelve years. Look at its base for rust every few months.</p>',
          rating: 'Information',
        },
      ],
    },
  ),
];

/**
 * Calls `sections()` anew each time, so no two records are built from the same plan objects. The
 * inspection details come first, then roof, electrical and plumbing in the order of the list.
 */
export const narrativeHome = (): Record_ =>
  master(3, name, [inspectionDetails(name), ...sections()], {
    is_narrative_template: 1,
    inspector_flag_list: flags,
  });
