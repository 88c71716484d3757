/** The categories of "Residential" that are inspected from outside, on the roof and under it. */
import type { CategoryPlan } from '../nodes.ts';

/**
 * Like its neighbors below, this category is used whole by `residential`, and line by line by
 * apartments.ts, which counts back from the end of the list. Being first in that list, it is the
 * last to be reached. The rooms fill ten of the 25 places and leave 15; attic, structure, roof and
 * exterior have 3 + 4 + 3 + 4 = 14 plain lines. At most one place is left for the grounds, for the
 * fences, and each plain line of the systems takes one away. The sprinklers are optional by
 * themselves, since `fields` stands on their line and not on the category.
 */
export const grounds: CategoryPlan = {
  name: 'Grounds',
  lines: [
    {
      name: 'Grading and Drainage',
      is: 'Level Lot, Gentle Slope, Steep Slope, Area Drains',
      findings: [
        '!Soil slopes toward the house: The ground falls toward the foundation. Rain collects against the wall and can move the slab or wet the floor framing. Regrade so that the soil drops about six inches in the first ten feet.',
        'Erosion: Runoff has cut a channel through the planting bed. It will deepen and may undercut the walk. Fill it, and lead the water away in a lined swale.',
        'Clogged yard drain: The yard drain is packed with leaves and silt. Water will pond here in a storm. Clear it, and run a hose to confirm that it reaches its outlet.',
      ],
    },
    {
      name: 'Driveway and Walks',
      is: 'Concrete, Asphalt, Pavers, Gravel',
      findings: [
        '!Trip hazard: One section of the walk stands more than an inch above the next. The edge is easy to miss in the dark. Have it ground down or the section replaced.',
        'Shrinkage cracks: The driveway has narrow cracks whose sides are level. They are common, but let water into the base. Seal them with a flexible filler.',
        'Sunken pavers: Several pavers have settled and hold water. The bedding is washing out beneath them. Lift them and reset them on fresh sand.',
      ],
    },
    {
      name: 'Trees and Shrubs',
      findings: [
        'Branches on the roof: Branches rest on the roof. They scrape the covering and give rodents a way up. Have them cut back at least six feet.',
        'Shrubs against the wall: Dense shrubs touch the siding and hid part of it from view. They keep the wall damp and conceal insects. Trim them to leave a foot of air.',
        '!Dead limb: A large dead limb hangs over the driveway. It can fall without warning. Have an arborist remove it and assess the tree.',
      ],
    },
    {
      name: 'Fences and Retaining Walls',
      is: 'Wood, Chain Link, Stone, Concrete Block',
      findings: [
        '!Leaning retaining wall: The wall leans outward and has no visible drain holes. Wet soil is pushing it over. Have an engineer evaluate it.',
        'Rotted posts: Several fence posts are soft at the ground and move by hand. A strong wind may take the run down. Replace the posts.',
        'Gate drags: The gate has sagged and misses its latch. It will not keep children or pets in. Brace it and reset the hinges.',
      ],
    },
    {
      name: 'Lawn Sprinklers',
      is: 'Automatic Timer, Manual Valves, Drip Lines',
      fields: { optional: 1 },
      findings: [
        '!No backflow device: No backflow device was found on the sprinkler supply. Lawn chemicals could be drawn into the drinking water. Have a licensed irrigator fit one.',
        'Spray hits the house: Some heads spray the siding. Daily wetting rots wood and stains brick. Turn them away from the wall.',
        'Broken head: One head gushes instead of spraying. It wastes water and starves its zone. Replace the head.',
      ],
    },
  ],
};

/**
 * A comma means different things in `name` and in `is`. "Decks, Porches and Steps" is one name,
 * but "Steel, Wood, Fiberglass, Sliding Glass" lists four choices, so a choice must not contain a
 * comma of its own. All four lines are plain and can go to the apartments. Roof, structure and
 * attic have ten plain lines after them, which leaves five of the 15 places before the rooms. If
 * the systems had two plain lines, three places would be left, and the siding would be dropped
 * first because lines are taken from the end.
 */
export const exterior: CategoryPlan = {
  name: 'Exterior',
  lines: [
    {
      name: 'Siding',
      is: 'Brick Veneer, Fiber Cement, Wood, Vinyl, Stucco',
      findings: [
        '!Decayed siding: The lowest boards are swollen and soft. Water can reach the sheathing behind them. Have a carpenter replace them and check the wall beneath.',
        'Too close to the soil: The siding ends less than six inches above the ground. It draws up moisture and hides termite tubes. Lower the soil and mulch.',
        'Unsealed openings: There are gaps where pipes and cables enter the wall. Rain and mice get in there. Close them with exterior sealant.',
      ],
    },
    {
      name: 'Trim, Soffits and Fascia',
      is: 'Wood, Fiber Cement, Aluminum',
      findings: [
        '!Rotted fascia: The fascia is rotted at a corner of the roof. The decay can spread into the rafter ends. Replace the board, and correct the gutter leak above it.',
        'Peeling paint: Paint has peeled to bare wood on the trim. Bare wood soon splits and rots. Scrape, prime and repaint it.',
        '!Hole in the soffit: A hole has been gnawed through the soffit. Animals may be living in the attic. Have them removed before the hole is closed.',
      ],
    },
    {
      name: 'Exterior Doors',
      is: 'Steel, Wood, Fiberglass, Sliding Glass',
      findings: [
        'Worn weatherstripping: Daylight shows around the closed door. Air, rain and insects pass through the gap. Replace the seals and the sweep.',
        '!Deadbolt needs a key inside: The deadbolt opens from inside only with a key. That can trap people in a fire. Replace it with one that has a thumb turn.',
        '!Soft door jamb: The foot of the jamb is soft when probed. Water may also have reached the floor under the sill. Have a carpenter repair it.',
      ],
    },
    {
      name: 'Decks, Porches and Steps',
      is: 'Wood Deck, Concrete Porch, Composite Deck, Covered Patio',
      findings: [
        '!Ledger is only nailed: The deck is held to the house by nails alone. Nails pull out under load, and the deck can fall. Keep gatherings off it until a contractor has bolted and flashed the ledger.',
        '!Loose guardrail: The guardrail gives way when it is pushed. It may not stop a fall. Have the posts bolted to the framing.',
        'Weathered boards: The deck boards are gray and starting to splinter. Unsealed wood cups and decays. Clean and seal them.',
      ],
    },
  ],
};

/**
 * The covering asks two things: `is` holds what it is made of, and the entry in `more` holds how
 * it was viewed. Its `options` are one string with commas, just like `is`. That entry keeps the
 * covering out of the apartments, and `fields` does the same for the skylights, so flashing,
 * gutters and chimney are the three plain lines. Gutters and chimney have "None" among their
 * choices, so a house without them can still be described. The skylights have no such choice and
 * are marked optional instead.
 */
export const roof: CategoryPlan = {
  name: 'Roof',
  lines: [
    {
      name: 'Roof Covering',
      is: 'Asphalt Shingle, Metal, Clay Tile, Modified Bitumen',
      more: [
        {
          type: 'Additional Input',
          prompt: 'Viewed From',
          options: 'Roof Surface, Ladder at the Eaves, Ground, Drone',
        },
      ],
      findings: [
        '!Missing shingles: Several shingles are missing, and the underlayment is exposed. It will not keep rain out for long. Have a roofer replace them and check the deck beneath.',
        'Granule loss: The shingles have lost granules, and fibers show at their edges. The covering is near the end of its life. Ask a roofer for a replacement estimate before closing.',
        'Exposed nail heads: Nail heads at the ridge are bare and rusting. Each can become a small leak. Cover them with roofing sealant.',
      ],
    },
    {
      name: 'Flashing',
      is: 'Galvanized Steel, Aluminum, Lead, Rubber Boots',
      findings: [
        '!Split vent boot: The rubber boot around a plumbing vent has split. Rain runs down the pipe into the attic. Have a roofer replace the boot.',
        '!No kick-out flashing: Nothing turns water into the gutter where the roof ends against a wall. It runs behind the siding instead. Have a kick-out flashing fitted and the wall checked for decay.',
        'Tar patches: The wall flashing has been coated with roofing tar. Such patches crack within a few years and suggest an earlier leak. Ask the seller about it, and plan for new flashing.',
      ],
    },
    {
      name: 'Gutters and Downspouts',
      is: 'Aluminum, Galvanized Steel, Vinyl, None',
      findings: [
        'Gutters full of debris: The gutters are full of leaves and grit. They overflow onto the fascia and the foundation. Clean them now, and again each spring and fall.',
        'Downspout ends at the wall: A downspout empties right beside the foundation. Soaked soil there can cause settlement. Extend it at least five feet from the house.',
        '!Gutter pulling away: A run of gutter has pulled loose and slopes the wrong way. It may come down in heavy rain. Have it rehung on sound wood.',
      ],
    },
    {
      name: 'Chimney',
      is: 'Brick, Framed Chase, Stone, None',
      findings: [
        '!Cracked crown: The mortar crown is cracked through. Water gets into the masonry and breaks it apart. Have a mason rebuild the crown.',
        '!No rain cap: The flue has no cap or spark screen. Rain and animals can get in, and embers can get out. Have a cap fitted.',
        'Eroded mortar: Mortar has weathered out of the upper joints. Bricks will loosen in time. Have the joints repointed.',
      ],
    },
    {
      name: 'Skylights',
      is: 'Fixed Glass, Opening, Plastic Dome',
      fields: { optional: 1 },
      findings: [
        '!Stains in the shaft: Water stains run down the skylight shaft. The flashing or the glazing seal leaks. Have a roofer test and repair it.',
        '!Cracked dome: The plastic dome is cracked at a corner. It can leak, and hail may shatter it. Replace the dome.',
        'Debris above the curb: Leaves have piled up behind the skylight. They dam water against the flashing. Sweep them off.',
      ],
    },
  ],
};

/**
 * Some choices state that there was nothing to see: "None" for a crawl space and "Not Visible" for
 * floor framing. They let a house on a slab be described without leaving the line out. All four
 * lines are plain. Where apartments.ts keeps only one finding of the foundation, it is the
 * hairline cracks, because they stand first; the displaced crack needs one of the first ten
 * places, where two are kept. Putting the more serious finding first would change those reports
 * but not the findings that "Residential" offers.
 */
export const structure: CategoryPlan = {
  name: 'Structure',
  lines: [
    {
      name: 'Foundation',
      is: 'Concrete Slab, Pier and Beam, Poured Basement, Concrete Block',
      findings: [
        'Hairline cracks: The foundation has a few vertical cracks too narrow for a coin. No related movement was seen indoors. Photograph them, and have them evaluated if they widen.',
        '!Displaced crack: A crack is more than a quarter inch wide, and its sides are out of line. The foundation has moved. Have a structural engineer evaluate it before closing.',
        'Broken corner: A wedge of concrete has broken from a corner of the slab. This is usually cosmetic, but can hide termite entry. Patch it with repair mortar.',
      ],
    },
    {
      name: 'Floor Framing',
      is: 'Not Visible, Wood Joists, Floor Trusses, I-Joists',
      findings: [
        '!Notched joist: A joist has been cut nearly halfway through for a drain. It no longer carries its full load. Have a contractor reinforce it.',
        '!Decay under the bathroom: The subfloor under the bathroom is dark and soft. A slow leak is rotting it. Have the leak stopped and the wood replaced.',
        'Sloping floor: The floor slopes noticeably toward the middle of the house. In older homes the supports often settle. Have a contractor take level readings and adjust them.',
      ],
    },
    {
      name: 'Wall Structure',
      is: 'Wood Frame, Masonry, Steel Frame',
      findings: [
        '!Stair-step crack: A crack steps through the mortar joints and widens toward the top. That pattern points to settlement below. Have a structural engineer evaluate it.',
        '!Termite tubes: Mud tubes climb from the soil into the wall. Termites may have damaged framing that cannot be seen. Have a licensed pest company inspect and treat the house.',
        'Wall removed: A wall appears to have been removed, and its beam is concealed. Whether the load is properly carried could not be seen. Ask the seller for the permit and the drawings.',
      ],
    },
    {
      name: 'Crawl Space',
      is: 'None, Entered, Viewed from the Hatch',
      findings: [
        '!Standing water: Water stands under part of the house. It softens the soil under the piers and promotes decay. Have a drainage contractor find the source and correct it.',
        'No ground cover: The soil is bare. Its moisture rises into the floor framing. Cover it with overlapping plastic sheeting.',
        'Wood scraps on the soil: Old form boards and scraps lie on the ground. They attract termites. Remove them all.',
      ],
    },
  ],
};

/**
 * The three depths leave no gap and do not overlap: 6 and 10 inches both belong to the first
 * choice, 5 to "Under 6 inches" and 11 to "Over 10 inches". If one limit is changed, change its
 * neighbor too. The depth is asked through `more`, so the insulation is not a plain line, and only
 * framing, ventilation and access can go to the apartments. They are the first of this file to be
 * taken there, because the attic comes last among its categories in the list. "Parts not reached"
 * records a limit of the inspection and not a defect.
 */
export const attic: CategoryPlan = {
  name: 'Attic',
  lines: [
    {
      name: 'Insulation',
      is: 'Blown Fiberglass, Fiberglass Batts, Cellulose, Spray Foam',
      more: [
        {
          type: 'Additional Input',
          prompt: 'Average Depth',
          options: '6 to 10 inches, Over 10 inches, Under 6 inches',
        },
      ],
      findings: [
        'Bare patches: Insulation has been pushed aside, and the ceiling is bare in places. Those rooms will be harder to heat and cool. Spread it evenly and top it up.',
        '!Insulation touches the flue: Insulation lies against a hot metal flue. This is a fire hazard. Have a shield fitted that keeps the clearance marked on the flue.',
        'Rodent droppings: Droppings and runs were seen in the insulation. Rodents chew wiring and ducts. Have a pest company trap them and seal their entries.',
      ],
    },
    {
      name: 'Roof Framing',
      is: 'Trusses, Rafters',
      findings: [
        '!Cut truss: A truss member was cut to make room for a duct. A truss depends on every member. Have an engineer specify the repair.',
        '!Split rafter: A rafter has split at a knot, and the roof dips above it. It may fail under a worker or a storm load. Have a carpenter fasten a new rafter alongside.',
        'Old water stains: The framing near the chimney is stained but read dry. The leak may have been repaired. Ask the seller, and look again after rain.',
      ],
    },
    {
      name: 'Ventilation',
      is: 'Ridge and Soffit Vents, Gable Vents, Turbines, Powered Fan',
      findings: [
        'Blocked soffit vents: Insulation covers the soffit vents. Trapped heat and moisture shorten the life of the roof. Pull it back and fit baffles.',
        '!Bath fan ends in the attic: A bathroom fan blows into the attic. Its moisture can grow mold on the roof deck. Have the duct led outdoors.',
        '!Attic fan does not run: The fan stayed off with its thermostat turned down. The attic overheats without it. Have it repaired or replaced by passive vents.',
      ],
    },
    {
      name: 'Attic Access',
      is: 'Pull-Down Ladder, Ceiling Hatch, Door',
      findings: [
        '!Ladder poorly fastened: The ladder frame hangs on drywall screws. They are brittle and can snap under a person. Refasten it with the nails or lag screws that its label names.',
        'Hatch not insulated: The hatch has no insulation or seal. Conditioned air escapes through it all year. Add a cover and weatherstripping.',
        'Parts not reached: Ducts and low framing blocked the way to the eaves. Defects there could not be seen. Have those parts looked at when work is next done in the attic.',
      ],
    },
  ],
};
