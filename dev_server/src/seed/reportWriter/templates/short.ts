/** The short standard templates. */
import type { Record_ } from '../../../contract.ts';
import { type CategoryPlan, inspectionDetails, master } from '../nodes.ts';

/**
 * Three templates share these two categories: "Roof and Attic" takes both, "Storm Damage" the
 * first and "Attic Check" the rest. They are chosen by position, so swapping the two would swap
 * the content of the latter templates, and a third category at the end would also go to "Attic
 * Check". The roof has 3 + 2 = 5 findings and the attic 2 + 2 = 4, which makes nine for the
 * template that has both. A line need not have three findings.
 */
const roofAndAttic: CategoryPlan[] = [
  {
    name: 'Roof Surface',
    lines: [
      {
        name: 'Covering',
        is: 'Asphalt Shingle, Metal, Tile, Membrane',
        findings: [
          '!Hail damage: Round bruises with loosened granules were found on several slopes. The mat under them is fractured and will leak early. Have a roofer map the damage, and ask the seller about an insurance claim.',
          '!Nails backing out: Nails have lifted shingles in several places. Wind catches the raised tabs, and the nail heads wear through. Have a roofer refasten and seal them.',
          'Second layer: The shingles lie over an older layer. Such roofs run hotter and age sooner. Budget for removing both layers at the next replacement.',
        ],
      },
      {
        name: 'Valleys and Ridges',
        is: 'Open Metal Valley, Closed Valley, Ridge Cap, Ridge Vent',
        findings: [
          '!Split ridge caps: Cap shingles have split along the fold. Rain can reach the ridge board. Have a roofer replace the caps.',
          'Leaves in the valley: Leaves have packed the lower end of a valley. Dammed water runs sideways under the shingles. Clear the valley twice a year.',
        ],
      },
    ],
  },
  {
    name: 'Attic Space',
    lines: [
      {
        name: 'Roof Deck',
        is: 'Plywood, Strand Board, Planks',
        findings: [
          '!Wet decking: The deck was dark and read wet on the moisture meter. The roof is leaking, and the wood will decay. Have a roofer find the entry and replace any soft panels.',
          'Dry stains: Old water stains on the deck read dry today. They may date from an earlier roof. Ask the seller, and look again after heavy rain.',
        ],
      },
      {
        name: 'Air Flow',
        is: 'Soffit Vents, Gable Vents, Turbines, Powered Fan',
        findings: [
          '!Seized turbine: A turbine vent does not turn. It moves little air and lets rain in. Have it replaced.',
          'Torn gable screen: The screen behind a gable vent is torn. Birds and squirrels can nest in the attic. Fit new wire mesh.',
        ],
      },
    ],
  },
];

/**
 * Its "Structure" has the same name as a category of "Residential" but is a separate plan with its
 * own lines, so a change to one does not reach the other. The number of lines may differ between
 * categories: two here and one under "Utilities". Together they hold 3 + 2 + 2 = 7 findings.
 */
const stateForm: CategoryPlan[] = [
  {
    name: 'Structure',
    lines: [
      {
        name: 'Foundation Performance',
        is: 'Slab, Post-Tensioned Slab, Pier and Beam',
        findings: [
          '!Signs of movement: Diagonal wall cracks, binding doors and a sloping floor were found in the same part of the house. Together they point to foundation movement. Have a structural engineer evaluate it before the option period ends.',
          '!Exposed cable ends: Tendon ends are bare and rusting at the slab edge. Rust can loosen the anchors. Have them cleaned and capped with non-shrink grout.',
          'Soil pulled away: Dry clay has shrunk back from the slab. Uneven soil moisture is a common cause of movement. Water evenly around the house in dry months.',
        ],
      },
      {
        name: 'Masonry Veneer',
        is: 'Brick, Limestone, Manufactured Stone',
        findings: [
          '!Blocked weep holes: Soil covers the weep holes of the bottom course. The wall cannot drain, and termites can enter unseen. Lower the soil until the slab edge shows.',
          'Rusty lintels: Steel lintels over the windows have surface rust. Rusting steel swells and cracks the mortar. Brush and paint them.',
        ],
      },
    ],
  },
  {
    name: 'Utilities',
    lines: [
      {
        name: 'Gas Piping',
        is: 'Black Steel, Corrugated Stainless, Copper',
        findings: [
          '!No bonding found: No bonding clamp was found on the gas piping. A nearby lightning strike can puncture unbonded tubing. Have an electrician bond it.',
          '!Uncapped outlet: An unused gas valve has no cap. A bumped handle would release gas indoors. Have a plumber cap it now.',
        ],
      },
    ],
  },
];

/**
 * A list with a single category, so that it can be passed to `master` like the others. The pump
 * combines `is`, a nameplate and findings in one line, while the barrier has no `more`. Nothing
 * else draws on this list, so it can be changed without touching another template.
 */
const poolAndSpa: CategoryPlan[] = [
  {
    name: 'Pool',
    lines: [
      {
        name: 'Barrier',
        is: 'Metal Fence, Wood Fence, Safety Cover, Door Alarms',
        findings: [
          '!Gate does not latch: The pool gate stays open when it is let go. A small child could reach the water unseen. Fit a self-closing hinge and a high latch before moving in.',
          '!Broken drain cover: The main drain cover is cracked. Suction can trap hair or limbs. Keep the pool closed until the cover is replaced.',
        ],
      },
      {
        name: 'Pump and Filter',
        is: 'Cartridge, Sand, Variable-Speed Pump',
        more: [{ type: 'Nameplate' }],
        findings: [
          '!Leaking pump seal: Water drips between the pump and its motor. It will ruin the bearings. Have a pool service replace the shaft seal.',
          'High filter pressure: The gauge reads well above its clean mark. A clogged filter strains the pump. Clean the filter and read the gauge again.',
        ],
      },
    ],
  },
];

/**
 * Each entry stands for a different state or kind of template, set by the last argument of
 * `master`: `is_texas`, `is_hip_template`, `is_active` at 0, and a `deleted_at` that is filled.
 * "Roof and Attic" passes no such argument. "Pool and Spa", "Storm Damage" and "Attic Check" also
 * go without inspection details, so code that reads templates cannot count on that category.
 * `slice` copies the list but not the categories in it: the same objects go into more than one
 * call, and a change made to one of them would show in the others.
 */
export const shortTemplates = (): Record_[] => [
  master(2, 'Roof and Attic', [inspectionDetails('Roof and Attic'), ...roofAndAttic]),
  master(5, 'State Form', [inspectionDetails('State Form'), ...stateForm], { is_texas: 1 }),
  master(6, 'Pool and Spa', poolAndSpa, { is_hip_template: 1 }),
  master(7, 'Storm Damage', roofAndAttic.slice(0, 1), { is_active: 0 }),
  master(8, 'Attic Check', roofAndAttic.slice(1), { deleted_at: '2023-03-06 15:00:00' }),
];
