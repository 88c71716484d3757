import type { Titled } from '@/components/buttons/TitleCard';

interface Named {
  id?: string | number | null;
  name?: string | null;
}

/** A list of the office as choices, in its order and each id once. */
export function choicesOf(list: readonly Named[] = []): Titled<string>[] {
  const titles = new Map<string, string>();
  for (const { id, name } of list) if (!titles.has(String(id))) titles.set(String(id), name ?? '');
  return Array.from(titles, ([id, title]) => ({ id, title }));
}
