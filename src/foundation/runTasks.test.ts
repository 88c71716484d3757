import { expect, it } from 'vitest';
import { runTasks } from './runTasks';

it('runs so many tasks at once, goes on after a failure and keeps the order of the results', async () => {
  let running = 0;
  let most = 0;
  const progress: number[] = [];
  const task = async (n: number) => {
    running += 1;
    most = Math.max(most, running);
    await new Promise((resolve) => setTimeout(resolve, n % 3));
    running -= 1;
    if (n === 4) throw new Error('four');
    return n * 10;
  };
  const { results, failed } = await runTasks([1, 2, 3, 4, 5, 6, 7, 8], 3, task, (percent) =>
    progress.push(percent),
  );
  expect(most).toBe(3);
  expect(results).toEqual([10, 20, 30, 50, 60, 70, 80]);
  expect(failed).toEqual([{ item: 4, error: new Error('four') }]);
  expect(progress.slice(-2)).toEqual([87.5, 100]);
  expect(await runTasks([], 3, task)).toEqual({ results: [], failed: [] });
});
