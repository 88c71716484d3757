// The recogniser behind a drag list. The list decides by itself what is a drag: it gets the touches, and answers.
import type { FingerStep, Point, View } from '../support/types';
import { display } from './outside';
import { tellWorklets } from './reanimated';
import { addModules, quiet } from './turboModules';
import { ui } from './worklets';

// The numbers are those of the package's JavaScript.
const STATES = { undetermined: 0, began: 2, active: 4 };
const STEPS = { down: 1, move: 2, up: 3, cancel: 4 };

interface Gesture {
  state: number;
  /** While a finger is on it. */
  touch?: { detector: View; at: Point };
}
const gestures = new Map<number, Gesture>();

function tell(handlerTag: number, step: keyof typeof STEPS, { detector, at }: NonNullable<Gesture['touch']>) {
  // A detector is as large as the view in it.
  const { pageX = 0, pageY = 0 } = display.boxOf(detector.latest.children[0]!.view) ?? {};
  const touches = [{ id: 0, x: at.x - pageX, y: at.y - pageY, absoluteX: at.x, absoluteY: at.y }];
  tellWorklets(detector.tag, 'onGestureHandlerReanimatedTouchEvent', {
    handlerTag,
    state: gestures.get(handlerTag)?.state,
    eventType: STEPS[step],
    pointerType: 0,
    numberOfTouches: step === 'down' || step === 'move' ? 1 : 0,
    allTouches: touches,
    changedTouches: touches,
  });
}

/** The list's answer to a touch. */
function setState(tag: number, state: number) {
  const gesture = gestures.get(tag);
  if (!gesture || (state === STATES.active && gesture.state !== STATES.began)) return;
  const { touch } = gesture;
  if (touch && state !== STATES.active) {
    gesture.touch = undefined;
    tell(tag, 'cancel', touch);
  }
  gesture.state = state;
}

/** A finger on a view. The answer is whether a gesture has taken it, so that React Native hears no more of it. */
export function touchGestures(touched: View, step: FingerStep, at: Point): boolean {
  let isTaken = false;
  for (let view: View | undefined = touched; view; view = display.parentOf(view))
    for (const tag of (view.latest.props.handlerTags as number[] | undefined) ?? []) {
      const gesture = gestures.get(tag);
      if (!gesture || (step !== 'down' && !gesture.touch)) continue;
      const touch = { detector: view, at };
      gesture.touch = step === 'up' ? undefined : touch;
      if (step === 'down') gesture.state = STATES.undetermined;
      tell(tag, step, touch);
      if (step === 'down' && gesture.touch) gesture.state = STATES.began;
      isTaken ||= gesture.state === STATES.active;
    }
  return isTaken;
}

addModules({
  RNGestureHandlerModule: {
    ...quiet(
      'attachGestureHandler setGestureHandlerConfig updateGestureHandlerConfig configureRelations flushOperations',
      true,
    ),
    createGestureHandler(type: string, tag: number) {
      // Of the others nothing comes: taps reach React Native's own responders.
      if (type === 'ManualGestureHandler') gestures.set(tag, { state: STATES.undetermined });
    },
    dropGestureHandler: (tag: number) => gestures.delete(tag),
    installUIRuntimeBindings() {
      ui.global._setGestureStateSync = setState;
      return true;
    },
  },
});
