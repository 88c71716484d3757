import { searchable } from '@/foundation/format/searchable';

interface Named {
  first?: string | null;
  last?: string | null;
}

/** A shorter text would find nearly everybody. */
const LEAST_CHARACTERS = 3;

/** By first name, capitals before small letters. The list that is given stays as it is. */
export const sortUsers = <Person extends Named>(people: readonly Person[]): Person[] => {
  const key = ({ first }: Named) => first ?? '';
  return [...people].sort((a, b) => (key(a) === key(b) ? 0 : key(a) < key(b) ? -1 : 1));
};

const namesInList = new WeakMap<readonly Named[], string[]>();

/** Made once for a list: a search looks through tens of thousands of names at every key. */
function namesOf(people: readonly Named[]): string[] {
  const known = namesInList.get(people);
  if (known) return known;
  const names = people.map(({ first, last }) => searchable(`${first?.trim() ?? ''} ${last?.trim() ?? ''}`));
  namesInList.set(people, names);
  return names;
}

/** Those whose first and last name hold the text, whatever its case and accents; everybody for one under three characters. */
export function filterByName<Person extends Named>(
  people: readonly Person[],
  text: string,
): readonly Person[] {
  const wanted = searchable(text.trim());
  if (wanted.length < LEAST_CHARACTERS) return people;
  const names = namesOf(people);
  return people.filter((_, index) => names[index]?.includes(wanted));
}
