interface TaskResults<Item, Result> {
  /** In the order of their items. */
  results: Result[];
  failed: { item: Item; error: unknown }[];
}

/** Runs a task for every item, `atOnce` in parallel. A failed one does not stop the others. */
export async function runTasks<Item, Result>(
  items: readonly Item[],
  atOnce: number,
  task: (item: Item) => Promise<Result>,
  onProgress?: (percent: number) => void,
): Promise<TaskResults<Item, Result>> {
  const waiting = items.entries();
  const done = new Map<number, Result>();
  const failed: { item: Item; error: unknown }[] = [];
  const work = async () => {
    for (const [index, item] of waiting) {
      try {
        done.set(index, await task(item));
      } catch (error) {
        failed.push({ item, error });
      }
      onProgress?.(((done.size + failed.length) / items.length) * 100);
    }
  };
  await Promise.all(Array.from({ length: Math.min(atOnce, items.length) }, work));
  return {
    results: items.flatMap((_, index) => (done.has(index) ? [done.get(index) as Result] : [])),
    failed,
  };
}
