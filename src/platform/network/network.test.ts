import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { createNetwork } from './network';
import type { NetworkState } from './types';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const wait = (ms: number) => vi.advanceTimersByTimeAsync(ms);

function setUp() {
  const world = { plugged: true, answerMs: 50, pings: 0, plug: (_: boolean) => {} };
  const seen: NetworkState[] = [];
  const network = createNetwork(
    {
      isConnected: () => world.plugged,
      onChange(listener) {
        world.plug = (plugged) => {
          world.plugged = plugged;
          listener(plugged);
        };
        return () => {
          world.plug = () => {};
        };
      },
    },
    (signal) =>
      new Promise((resolve, reject) => {
        world.pings += 1;
        signal.addEventListener('abort', reject);
        setTimeout(resolve, world.answerMs);
      }),
  );
  network.subscribe((state) => seen.push(state));
  const stop = network.start({ timeoutMs: 3000, intervalMs: 30_000 });
  return { world, seen, network, stop };
}

it('knows nothing until the first ping has an answer, and tells only changes', async () => {
  const { network, seen, stop } = setUp();
  expect(network.current()).toEqual({ connected: true, reachable: null });
  await wait(50);
  expect(network.current()).toEqual({ connected: true, reachable: true });
  await wait(90_000);
  expect(seen).toHaveLength(1);
  stop();
});

it('gives a ping up at its time limit and recovers with a later one', async () => {
  const { world, network, stop } = setUp();
  world.answerMs = 10_000;
  await wait(30_000);
  await wait(2999);
  expect(network.current().reachable).toBe(true);
  await wait(1);
  expect(network.current()).toEqual({ connected: true, reachable: false });
  world.answerMs = 50;
  await wait(30_000);
  expect(network.current().reachable).toBe(true);
  stop();
});

it('on a slow connection a late answer counts, and the next pings may take as long', async () => {
  const { world, network, seen, stop } = setUp();
  world.answerMs = 4500;
  await wait(33_000);
  expect(network.current().reachable).toBe(false);
  await wait(200_000);
  expect(seen.map(({ reachable }) => reachable)).toEqual([true, false, true]);
  world.answerMs = 60_000;
  await wait(30_000);
  expect(network.current().reachable).toBe(false);
  stop();
});

it('counts any answer of a service as reachable, also when the ping times out behind it', async () => {
  const { world, network, stop } = setUp();
  world.answerMs = 10_000;
  await wait(31_000);
  network.noteAnswer();
  await wait(3000);
  expect(network.current().reachable).toBe(true);
  await wait(30_000);
  expect(network.current().reachable).toBe(false);
  network.noteAnswer();
  expect(network.current().reachable).toBe(true);
  stop();
});

it('reports a lost connection at once, whatever a ping on its way answers later', async () => {
  const { world, network, seen, stop } = setUp();
  await wait(1000);
  const asked = network.query();
  world.plug(false);
  expect(network.current()).toEqual({ connected: false, reachable: false });
  await wait(50);
  expect(await asked).toEqual({ connected: false, reachable: false });
  world.plug(true);
  await wait(50);
  expect(seen.map((state) => state.reachable)).toEqual([true, false, false, true]);
  stop();
  const before = world.pings;
  await wait(90_000);
  expect(world.pings).toBe(before);
});
