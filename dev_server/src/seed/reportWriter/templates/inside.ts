/** The categories of "Residential" for the rooms. */
import type { CategoryPlan } from '../nodes.ts';

/**
 * These plans are plain data with two readers: `residential` passes them whole to `master`, while
 * apartments.ts picks lines from them by position. Counted from zero, the four lines here take
 * places 15 to 18 of its 25, where only the first finding of a line is kept: the damp ceiling
 * stain, the cracked tiles, the fogged glass and the missing handrail. The order of the findings
 * therefore decides what the apartment reports show, whether or not a finding begins with "!". A
 * line may go without `is`, as the stairs do.
 */
export const interior: CategoryPlan = {
  name: 'Interior',
  lines: [
    {
      name: 'Walls and Ceilings',
      is: 'Drywall, Plaster, Paneling',
      findings: [
        '!Damp ceiling stain: A ceiling stain read wet on the moisture meter. Something above it is leaking now. Have the source found and repaired before the ceiling is repainted.',
        'Cracks at the corners: Fine cracks run from the corners of some doors. They usually come from seasonal movement. Patch them, and watch whether they return wider.',
        '!Growth on the wall: Dark spotting that looks like mold covers part of a closet wall. It was not tested, but it means that the wall has been damp. Have a specialist find the cause and clean it.',
      ],
    },
    {
      name: 'Floors',
      is: 'Hardwood, Tile, Carpet, Vinyl Plank',
      findings: [
        'Cracked tiles: Several tiles are cracked and sound hollow. They have lost their bond and will come loose. Have them replaced.',
        '!Cupped boards: The boards near the outside door are cupped. They have been taking up water. Stop the leak, and let them dry before refinishing.',
        'Loose carpet: The carpet has ridges across the walkway. They wear quickly and can trip someone. Have it stretched.',
      ],
    },
    {
      name: 'Windows and Doors',
      is: 'Double Pane, Single Pane, Vinyl Frame, Wood Frame',
      findings: [
        'Fogged glass: There is haze between the panes of some windows. Their seals have failed, and the haze cannot be cleaned off. Have a glazier check all windows and replace those units.',
        '!Bedroom window will not open: A bedroom window is painted shut. It is the second way out in a fire. Free it before anyone sleeps in the room.',
        'Door does not latch: A door misses its strike plate. Loose hinges or slight settlement are the usual causes. Tighten the hinges and adjust the plate.',
      ],
    },
    {
      name: 'Stairs and Railings',
      findings: [
        '!No handrail: The stairs have no handrail that a hand can close around. Falls on stairs cause serious injuries. Have one fitted along the whole flight.',
        '!Wide baluster gaps: The balusters are more than four inches apart. A small child can slip through. Have the gaps narrowed.',
        '!Uneven steps: The top step is an inch taller than the others. People stumble where the rhythm changes. Ask a carpenter how to even them out.',
      ],
    },
  ],
};

/**
 * Only three of these four lines reach the apartments, because `more` on the range makes the
 * filter there drop it. The others take places 19 to 21 and keep one finding each: the missing
 * high loop, the open joint behind the sink and the dryer duct full of lint. Giving one of them a
 * `more` or `fields` entry would drop it too, and `slice(-25)` would then reach one line further
 * back to fill the gap. A nameplate entry has only a `type`, with neither `prompt` nor `options`.
 */
export const kitchen: CategoryPlan = {
  name: 'Kitchen and Laundry',
  lines: [
    {
      name: 'Range and Hood',
      is: 'Gas, Electric, Induction',
      more: [{ type: 'Nameplate' }],
      findings: [
        '!No anti-tip bracket: The range tips forward when its open door is pressed. A child could pull it over. Fit the bracket that belongs to it.',
        '!Burner does not light: One burner clicks but does not light. Unburned gas escapes meanwhile. Have an appliance technician repair it.',
        'Hood does not vent outdoors: The hood blows back into the kitchen. Moisture and cooking fumes stay in the house. Keep its filter clean, and consider a duct to the outside.',
      ],
    },
    {
      name: 'Dishwasher and Disposer',
      findings: [
        'No high loop: The dishwasher hose runs straight to the drain. Dirty sink water can flow back into the machine. Fasten the hose in a loop under the countertop.',
        '!Disposer is jammed: The disposer hums but does not turn. Its motor will burn out. Have it freed or replaced.',
        'Dishwasher not secured: The dishwasher rocks forward when its racks are pulled out. That strains its water line. Screw its brackets to the cabinet.',
      ],
    },
    {
      name: 'Cabinets and Countertops',
      is: 'Stone, Laminate, Tile, Solid Surface',
      findings: [
        'Open joint behind the sink: The joint between countertop and backsplash is open. Splashed water runs down behind the cabinets. Seal it with silicone.',
        '!Loose wall cabinet: A wall cabinet is pulling away at the top. It could fall when it is loaded. Empty it and have it screwed to the studs.',
        'Worn drawer slides: Some drawers bind or drop when opened. They can fall out when full. Replace the slides.',
      ],
    },
    {
      name: 'Laundry Connections',
      is: 'Electric Dryer, Gas Dryer',
      findings: [
        '!Dryer duct full of lint: Lint has nearly closed the outlet of the dryer duct. This is a common cause of house fires. Have the whole duct cleaned before it is used.',
        'Old washer hoses: The rubber hoses bulge near their ends. A burst hose floods the house in minutes. Replace them with braided ones.',
        'No pan under the washer: The washer stands above living space without a pan. A leak would damage the ceiling below. Add a pan with a drain or an alarm.',
      ],
    },
  ],
};

/**
 * Here `fields` belongs to the category and not to a line. The filter in apartments.ts looks only
 * at the `fields` of lines, so both garage lines pass it, at places 22 and 23, and the mark
 * `optional` is left behind. Moving the mark down to the lines would remove them from the
 * apartment reports. In those reports each keeps its first finding: the door that does not
 * reverse, and the hollow door to the house.
 */
export const garage: CategoryPlan = {
  name: 'Garage',
  fields: { optional: 1 },
  lines: [
    {
      name: 'Vehicle Door and Opener',
      is: 'Sectional, Tilt-Up, Roll-Up',
      findings: [
        '!Door does not reverse: The closing door did not reverse on a block of wood. It could crush a child or a pet. Stop using the opener until a door technician has adjusted it.',
        '!Sensors mounted too high: The light beam crosses well above six inches from the floor. A child could lie beneath it unseen. Lower both sensors.',
        'Door out of balance: The door drops when it is let go halfway. The opener is doing the work of the springs. Have a technician adjust them, which is dangerous to do yourself.',
      ],
    },
    {
      name: 'Separation from the House',
      findings: [
        '!Hollow door to the house: The door to the house is hollow. It would hold back a garage fire for only minutes. Replace it with a fire-rated, self-closing door.',
        '!Holes in the shared wall: The drywall toward the house has open holes. Fire and exhaust can pass through. Have them patched and taped.',
        'Stored goods: Stored goods hid most of the walls and the floor. Those surfaces were not inspected. Look at them during the final walk-through.',
      ],
    },
  ],
};

/**
 * Its single line is the last that apartments.ts can take, at place 24. A second plain line added
 * here would push every chosen line one place forward: the one at place 0 would fall out, and the
 * one at place 10 would move to 9 and show two findings instead of one. The number of lines per
 * unit would stay at 25. As with the garage, `optional` stands on the category and does not keep
 * the line out.
 */
export const fireplace: CategoryPlan = {
  name: 'Fireplace',
  fields: { optional: 1 },
  lines: [
    {
      name: 'Firebox and Damper',
      is: 'Masonry, Factory-Built, Gas Logs',
      findings: [
        '!Heavy creosote: The flue is coated with shiny creosote. It can ignite and burn hot enough to crack the liner. Have the chimney swept and inspected before the next fire.',
        '!Cracked firebox: The back wall of the firebox has an open crack. Heat can reach the framing behind it. Have it repaired before use.',
        'Damper is stuck: The damper is rusted open. Conditioned air escapes up the flue all year. Have a sweep free or replace it.',
      ],
    },
  ],
};
