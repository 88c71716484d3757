/** Whether two values give the same JSON, whatever the order of their keys. */
export function sameValue(one: unknown, other: unknown): boolean {
  if (one === other) return true;
  if (typeof one !== 'object' || typeof other !== 'object' || !one || !other) return false;
  if (Array.isArray(one) || Array.isArray(other))
    return (
      Array.isArray(one) &&
      Array.isArray(other) &&
      one.length === other.length &&
      one.every((item, index) => sameValue(item, other[index]))
    );
  if (one instanceof Date || other instanceof Date) return JSON.stringify(one) === JSON.stringify(other);
  return changedFields(one, other).length === 0;
}

export function changedFields(one: object, other: object, except: readonly string[] = []): string[] {
  const [first, second] = [one, other] as [Record<string, unknown>, Record<string, unknown>];
  return Object.keys({ ...first, ...second }).filter(
    (field) => !except.includes(field) && !sameValue(first[field], second[field]),
  );
}
