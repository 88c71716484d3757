/** Without the item when it is in the list, else with it at the end. */
export const toggled = <Item>(items: readonly Item[], item: Item): Item[] =>
  items.includes(item) ? items.filter((other) => other !== item) : [...items, item];

/** An answer that is no list is a failure: it must not look like an empty one. */
export function asList<Item>(answer: unknown): Item[] {
  if (!Array.isArray(answer)) throw new Error('The answer is no list');
  return answer;
}

/** For records that a screen reads. An empty one among them is a failure too, or it would end the whole page. */
export function asRecords<Item extends object>(answer: unknown): Item[] {
  const records = asList<Item | null>(answer).flatMap((record) => record ?? []);
  if (records.length < (answer as unknown[]).length) throw new Error('The list holds an empty record');
  return records;
}
