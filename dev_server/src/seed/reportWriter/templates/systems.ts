/** The categories of "Residential" for wiring, pipes and air. */
import type { CategoryPlan } from '../nodes.ts';

/**
 * Each finding is one string with a fixed inner shape: an optional leading '!', a short title, a
 * colon, and then three sentences that tell what was seen, why it matters and what to do. In
 * '!Open slots: The cover has open slots...' the title is 'Open slots'. The texts have no second
 * colon, so the first one marks the end of the title; keep it that way when you add a finding. The
 * alternatives under `is` are likewise one string, joined by a comma and a space. Within each line
 * here the entries with '!' stand before those without, and Branch Wiring has only marked ones.
 */
export const electrical: CategoryPlan = {
  name: 'Electrical',
  lines: [
    {
      name: 'Main Panel',
      is: '200 Amp, 150 Amp, 100 Amp, 60 Amp',
      more: [{ type: 'Nameplate' }],
      findings: [
        '!Two wires on one breaker: Two circuits share a breaker terminal that is made for one. The connection can loosen and overheat. Have an electrician give each its own breaker.',
        '!Open slots: The cover has open slots without breakers. A finger can reach live parts. Have filler plates fitted.',
        '!Breaker too large: A 30-amp breaker feeds wire that is rated for 20. The wire can overheat before the breaker trips. Have an electrician correct it promptly.',
        'Circuits not labeled: The directory is blank or out of date. In an emergency nobody will find the right breaker. Trace and label each circuit.',
      ],
    },
    {
      name: 'Service and Grounding',
      is: 'Overhead, Underground',
      findings: [
        '!Service wires in a tree: The overhead wires rub against branches. Their insulation can wear through. Ask the utility to clear them, and do not trim there yourself.',
        '!Loose ground clamp: The clamp turns freely on the ground rod. The system may have no reliable path to earth. Have an electrician replace it.',
        'Ground rod not seen: The grounding wire enters the soil, but its end is buried. The connection could not be checked. Have an electrician confirm it at the next visit.',
      ],
    },
    {
      name: 'Branch Wiring',
      is: 'Copper Cable, Copper in Conduit, Aluminum, Knob and Tube',
      findings: [
        '!Open splice: Wires are joined outside a box. A failing splice could ignite the wood around it. Have an electrician enclose it in a covered box.',
        '!Aluminum circuits: Some lighting and receptacle circuits are solid aluminum. Their connections tend to loosen and overheat. Have an electrician who knows this wiring evaluate them.',
        '!Extension cord as wiring: A fixed appliance is fed by an extension cord. Cords are not made for lasting use. Have a receptacle installed within its reach.',
      ],
    },
    {
      name: 'Receptacles and Switches',
      is: 'Three-Prong, Two-Prong, Tamper-Resistant',
      findings: [
        '!No ground-fault protection: Receptacles near water did not trip when tested. This protection prevents fatal shocks. Have an electrician add it.',
        '!Reversed polarity: Hot and neutral are swapped at a receptacle. A lamp can then be live while it is switched off. Have an electrician rewire it.',
        'Missing cover plate: A cover plate is missing. Live terminals are within reach of a child. Fit a new plate.',
      ],
    },
    {
      name: 'Smoke and Carbon Monoxide Alarms',
      is: 'Hardwired, Battery',
      findings: [
        '!No alarm in the bedrooms: The bedrooms have no smoke alarms. A sleeper behind a closed door may not hear the one in the hall. Fit one in each bedroom before moving in.',
        '!No carbon monoxide alarm: The house burns gas but has no carbon monoxide alarm. The gas has no smell and can kill. Fit an alarm on each floor near the bedrooms.',
        'Alarms are old: The alarms are dated more than ten years ago. Their sensors weaken even if the test button works. Replace them all.',
      ],
    },
  ],
};

/**
 * The water heater is the one line here whose extra inputs are computed. The map puts the type
 * before the spread plan and the fields after it, so the first result is { type: 'Additional
 * Input', prompt: 'Fuel', options: 'Natural Gas, Electric, Propane', fields: {
 * line_input_control_id: null } }. The results are spread into `more` behind the nameplate, which
 * gives the order Nameplate, Fuel, Capacity. The map runs once, when the module loads, so all
 * users of this constant share the same objects and should not change them. Toilets, Tubs and
 * Faucets has no `is`, so code that reads a line must cope with its absence.
 */
export const plumbing: CategoryPlan = {
  name: 'Plumbing',
  lines: [
    {
      name: 'Water Heater',
      is: 'Tank, Tankless, Heat Pump',
      more: [
        { type: 'Nameplate' },
        // As a device makes them: without the service's id.
        ...[
          { prompt: 'Fuel', options: 'Natural Gas, Electric, Propane' },
          { prompt: 'Capacity', options: '40 Gallons, 50 Gallons, 75 Gallons' },
        ].map((plan) => ({ type: 'Additional Input', ...plan, fields: { line_input_control_id: null } })),
      ],
      findings: [
        '!Relief valve has no pipe: The relief valve has no discharge pipe. If it opens, it will spray scalding water at head height. Have a plumber pipe it down to a safe outlet.',
        '!Signs of backdrafting: Soot and melted plastic surround the draft hood. Exhaust, with its carbon monoxide, has been spilling indoors. Have a plumber correct the venting now.',
        'Near the end of its life: The heater is more than ten years old and rusty at its fittings. Tanks of this age can leak without warning. Budget for a new one.',
      ],
    },
    {
      name: 'Supply Pipes',
      is: 'Copper, PEX, CPVC, Galvanized Steel',
      findings: [
        '!Pressure too high: The water pressure measured above 80 psi. That wears out hoses, valves and appliances. Have a plumber fit a regulator and an expansion tank.',
        'Galvanized pipes: The flow drops when two taps are open, and the pipes are galvanized steel. They rust shut from the inside. Ask a plumber what replacing them would cost.',
        'Pipes can freeze: Water pipes run bare through an unheated space. They can burst in a hard freeze. Insulate them before winter.',
      ],
    },
    {
      name: 'Drains and Vents',
      is: 'PVC, ABS, Cast Iron',
      findings: [
        '!Leaking trap: The trap dripped when the full sink was drained. The cabinet floor is already swollen. Have a plumber remake the joint.',
        'Slow drain: The tub took several minutes to empty. The cause may be hair or a fault farther down. Clear it, and call a plumber if it stays slow.',
        'Aging cast iron: The visible cast iron has rust blisters. The buried part is likely no better, and is costly to replace. Have the line inspected by camera before closing.',
      ],
    },
    {
      name: 'Toilets, Tubs and Faucets',
      findings: [
        '!Loose toilet: The toilet rocks on the floor. Its seal can leak unseen into the subfloor. Have a plumber reset it on a new seal.',
        'Failed caulk: The caulk between tub and tile has cracked open. Shower water gets into the wall. Remove it, let the joint dry and caulk it again.',
        'Dripping faucet: A faucet drips when it is shut. It wastes water and stains the basin. Replace its cartridge.',
      ],
    },
  ],
};

/**
 * Here the order of findings does not follow the '!' mark: Furnace and Ducts and Filter begin with
 * an unmarked one, and Thermostat has its marked one last. Code or tests that need a marked
 * finding should therefore look for the mark and not take the first entry. Thermostat carries two
 * extra entries, Media and Information, whose fields set is_disabled to 1, as a number and not as
 * a boolean. They give the seeded data a line with disabled controls, which no other line in these
 * three categories has. Furnace and Air Conditioner have a nameplate, and Ducts and Filter has no
 * `more` at all.
 */
export const heatingAndCooling: CategoryPlan = {
  name: 'Heating and Cooling',
  lines: [
    {
      name: 'Furnace',
      is: 'Gas Forced Air, Electric Forced Air, Heat Pump, Boiler',
      more: [{ type: 'Nameplate' }],
      findings: [
        'No record of service: The burners are dusty, and there is no recent service tag. The heat exchanger cannot be seen in this inspection. Have a technician service the furnace and examine it.',
        '!Flames waver: The flames move when the blower starts. A cracked heat exchanger can cause this and lets exhaust into the house. Leave the furnace off until a technician has checked it.',
        '!No sediment trap: The gas line has no sediment trap at the furnace. Debris can make the gas valve stick. Have one added.',
      ],
    },
    {
      name: 'Air Conditioner',
      is: 'Split System, Packaged Unit, Ductless',
      more: [{ type: 'Nameplate' }],
      findings: [
        '!Weak cooling: The supply air was only ten degrees cooler than the return air. The system may be low on refrigerant or have a dirty coil. Have a technician diagnose it.',
        '!Water in the overflow pan: Water stands in the pan under the coil. The main drain is blocked, and the ceiling below is at risk. Have the drain cleared and a float switch fitted.',
        'Too cold to test: It was below 60 degrees outside, so the cooling was not run. Running it then can harm the compressor. Have it tested in warmer weather.',
      ],
    },
    {
      name: 'Ducts and Filter',
      is: 'Flexible Duct, Sheet Metal, Duct Board',
      findings: [
        'Dirty filter: The filter is matted with dust. It starves the system of air and raises its running cost. Replace it now, and check it monthly.',
        '!Disconnected duct: A duct has come off its collar and blows into the attic. One room gets no air. Have it reconnected and sealed.',
        'Kinked duct: A flexible duct is bent sharply over a truss. Little air gets past the bend. Have it rehung on wide straps.',
      ],
    },
    {
      name: 'Thermostat',
      is: 'Programmable, Connected, Manual',
      more: [
        { type: 'Media', fields: { is_disabled: 1 } },
        { type: 'Information', fields: { is_disabled: 1 } },
      ],
      findings: [
        'Loose on the wall: The thermostat hangs by one screw. Drafts from the wall behind it falsify its reading. Refasten it and seal the hole.',
        'In direct sun: Afternoon sun falls on the thermostat. It will cool the house more than needed. Shade it or have it moved.',
        '!Blank display: The display is blank, and the system did not respond. Heating and cooling could not be tested. Have it repaired and both tested before closing.',
      ],
    },
  ],
};
