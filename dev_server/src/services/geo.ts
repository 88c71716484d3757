/*
 * Answers geocoding requests in the style of Mapbox: the search text comes out of the path,
 * `findPlaces` looks it up among the seeded places, and each hit is wrapped as a GeoJSON feature.
 */
import type { Record_, Service } from '../contract.ts';
import { findPlaces, type Place } from '../seed/places.ts';
import { decode, json, notFound } from './answers.ts';

const featureOf = ({ addressLine1, city, state, stateName, zip, longitude, latitude }: Place): Record_ => ({
  type: 'Feature',
  place_name: `${addressLine1}, ${city}, ${stateName} ${zip}, United States`,
  center: [longitude, latitude],
  context: [
    { id: 'postcode.1', text: zip },
    { id: 'place.2', text: city },
    { id: 'region.3', text: stateName, short_code: `US-${state}` },
    { id: 'country.4', text: 'United States', short_code: 'us' },
  ],
});

/** Suggests addresses for the text that the user types. */
export const geo: Service = {
  name: 'geo',
  handle: (request, path) => {
    const text = /^\/geocoding\/v5\/mapbox\.places\/(.*)\.json$/.exec(path)?.[1];
    // Only a path of another shape is refused; an empty search text still goes on to the search.
    if (text === undefined) return notFound();
    // A limit that is missing, zero or not a number becomes 5.
    const limit = Number(new URL(request.url).searchParams.get('limit')) || 5;
    return json({ type: 'FeatureCollection', features: findPlaces(decode(text), limit).map(featureOf) });
  },
};
