/** The towns in which the seeded people live and the seeded houses stand. */

export interface Place {
  addressLine1: string;
  city: string;
  county: string;
  zip: string;
  /** Abbreviation and full name of the state. */
  state: string;
  stateName: string;
  latitude: number;
  longitude: number;
}

/**
 * What the houses of a town share. The left-out fields, street address and zip, come from the
 * chosen entry in `streets`.
 */
interface Town extends Omit<Place, 'addressLine1' | 'zip'> {
  streets: [name: string, zip: string][];
}

/**
 * Reads areas separated by ";", each written as "zip: street, street". "80205: Gaylord Street,
 * Williams Street" gives the pairs ["Gaylord Street", "80205"] and ["Williams Street", "80205"].
 */
const streetsOf = (list: string): Town['streets'] =>
  list.split(';').flatMap((area) => {
    // Trimming takes off the line break and indentation that the template strings have before an
    // area; without it they would end up in the zip.
    const [zip = '', names = ''] = area.trim().split(': ');
    return names.split(', ').map((name): [string, string] => [name, zip]);
  });

export const austin: Town = {
  city: 'Austin',
  county: 'Travis',
  state: 'TX',
  stateName: 'Texas',
  latitude: 30.2672,
  longitude: -97.7431,
  streets: streetsOf(`78701: Oak Street, Rio Verde Street, Juniper Street, Pecan Street;
    78704: Bluebonnet Lane, Mary Street, Kinney Avenue, Garden Villa Lane, Heather Street;
    78731: Mesa Drive, Cat Mountain Trail, Valley Oak Drive, Ridge Hollow;
    78745: Cherry Creek Drive, Westgate Boulevard, Emerald Forest Drive, Turtle Creek Boulevard;
    78757: Daugherty Street, Shoal Creek Boulevard, Arroyo Seco, Ruth Avenue;
    78702: Willow Street, Holly Street, Canterbury Street`),
};

export const denver: Town = {
  city: 'Denver',
  county: 'Denver',
  state: 'CO',
  stateName: 'Colorado',
  latitude: 39.7392,
  longitude: -104.9903,
  streets: streetsOf(`80205: Gaylord Street, Williams Street, Humboldt Street;
    80206: Columbine Street, Josephine Street, Steele Street;
    80209: Pearl Street, Logan Street, Cedar Avenue;
    80211: Tejon Street, Osage Street, Zuni Street`),
};

/**
 * The order decides which matches come first in `findPlaces`, and so which ones survive its limit.
 */
const towns = [austin, denver];

/** Streets spiral out from the middle of the town; houses follow their street to the east. */
export const houseIn = (town: Town, street: number, number: number): Place => {
  // Takes `streets` out, so that the spread below gives a place without the town's street list.
  const { streets, ...rest } = town;
  // Street numbers wrap around. Austin has 24 streets, so street 25 is index 1, Rio Verde Street.
  const index = street % streets.length;
  const [name, zip] = streets[index] ?? ['Main Street', ''];
  // The angle is in radians and the distance in degrees. The root makes the spiral widen more and
  // more slowly: index 0 lies 0.012 from the middle, index 3 lies 0.024.
  const [angle, distance] = [index * 2.4, 0.012 * Math.sqrt(index + 1)];
  return {
    ...rest,
    addressLine1: `${number} ${name}`,
    zip,
    latitude: Number((town.latitude + distance * Math.sin(angle)).toFixed(6)),
    longitude: Number((town.longitude + distance * Math.cos(angle) + (number % 1000) * 0.00001).toFixed(6)),
  };
};

/** The fields that records keep; the state is a number there. */
export const addressOf = ({ addressLine1, city, county, zip, latitude, longitude }: Place) => ({
  addressLine1,
  city,
  county,
  zip,
  latitude,
  longitude,
});

/**
 * Makes both sides of a comparison alike: case is dropped and a run of other characters becomes
 * one space, so "Oak  St." turns into "oak st".
 */
const plain = (text: string) =>
  text
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, ' ')
    .trim();

/** Houses that match the typed text. An unknown street gets a house in the first town. */
export const findPlaces = (text: string, limit: number): Place[] => {
  // What follows the first comma, such as a city or state, plays no part in the search.
  const [typed = ''] = text.split(',');
  // Text without a leading number, or with 0, gets house number 120.
  const number = Number.parseInt(typed, 10) || 120;
  // Leaves the street's name: "12 Oak" becomes "oak". It can be empty, which the search below has
  // to check, since every string includes the empty one.
  const wanted = plain(typed.replace(/^\s*\d+\s*/, ''));
  // The city is part of the compared text, so "austin" finds the streets of Austin. A typed zip
  // has to match in full.
  const found = towns.flatMap((town) =>
    town.streets.flatMap(([name, zip], index) =>
      (wanted && plain(`${name} ${town.city}`).includes(wanted)) || zip === typed.trim()
        ? [houseIn(town, index, number)]
        : [],
    ),
  );
  // Text under three characters gives an empty list when no street matches, rather than an
  // invented house.
  if (found.length || text.trim().length < 3) return found.slice(0, limit);
  const name = wanted.replace(/\b[a-z]/g, (letter) => letter.toUpperCase()) || 'Main Street';
  // The length of the name picks the street that lends its zip and position, so the same text
  // leads to the same house. "12 maple road" has a ten-letter-long name, counting the space, and
  // gets zip 78731 from index 10, under the address "12 Maple Road".
  return [{ ...houseIn(austin, wanted.length, number), addressLine1: `${number} ${name}` }];
};
