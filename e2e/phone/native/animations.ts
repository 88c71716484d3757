// React Native's own native animations. They jump to their end after their time; those that run for ever never end.
import { emit } from './globals';
import { addModules, events, quiet } from './turboModules';

interface Animation {
  frames?: number[];
  toValue?: number;
  iterations?: number;
}
type Done = (result: { finished: boolean; value: number; offset: number }) => void;

/**
 * The last value set for each node, by tag. Values on the way to an animation's end are never
 * computed, so a node keeps its old one until then.
 */
const values = new Map<number, number>();
const listening = new Set<number>();
const running = new Map<number, { end(finished: boolean): void; timer: number }>();

const setValue = (tag: number, value: number) => {
  values.set(tag, value);
  if (listening.has(tag)) emit('onAnimatedValueUpdate', { tag, value, offset: 0 });
};

const animations = {
  ...events,
  ...quiet(
    'startOperationBatch finishOperationBatch updateAnimatedNodeConfig connectAnimatedNodes disconnectAnimatedNodes ' +
      'setAnimatedNodeOffset flattenAnimatedNodeOffset extractAnimatedNodeOffset connectAnimatedNodeToView ' +
      'connectAnimatedNodeToShadowNodeFamily disconnectAnimatedNodeFromView restoreDefaultValues dropAnimatedNode ' +
      'addAnimatedEventToView removeAnimatedEventFromView',
  ),
  // React Native looks for it only with a flag that is off.
  queueAndExecuteBatchedOperations: undefined,
  // Only nodes of type `value` hold a number of their own. For others `getValue` gives 0 unless
  // something has set them.
  createAnimatedNode(tag: number, config?: { type: string; value: number }) {
    if (config?.type === 'value') setValue(tag, config.value);
  },
  getValue: (tag: number, done: (value: number) => void) => done(values.get(tag) ?? 0),
  setAnimatedNodeValue: setValue,
  startListeningToAnimatedNodeValue: (tag: number) => listening.add(tag),
  stopListeningToAnimatedNodeValue: (tag: number) => listening.delete(tag),
  startAnimatingNode(id: number, tag: number, { frames = [], toValue, iterations }: Animation, done: Done) {
    // Nothing is noted for an endless animation: its `done` is never called, and `stopAnimation`
    // finds nothing to end.
    if (iterations === -1) return;
    const end = (finished: boolean) => {
      // Removed before `done` is called, so a callback that stops the same animation can't end it
      // twice.
      running.delete(id);
      if (finished && toValue !== undefined) setValue(tag, toValue);
      done({ finished, value: values.get(tag) ?? 0, offset: 0 });
    };
    // Each frame stands for a sixtieth of a second: 30 frames take 500 ms. Without frames the time
    // is 0, but the end still comes from a timer, after this call has returned.
    const ms = (frames.length * 1000) / 60;
    running.set(id, { end, timer: setTimeout(() => end(true), ms) as unknown as number });
  },
  // The callback hears `finished: false` with the value as it stood, not `toValue`. An id that is
  // unknown or has already ended does nothing.
  stopAnimation(id: number) {
    clearTimeout(running.get(id)?.timer);
    running.get(id)?.end(false);
  },
};

// Both names get the same object, so values and running animations are shared whichever one is
// looked up.
addModules({ NativeAnimatedModule: animations, NativeAnimatedTurboModule: animations });
