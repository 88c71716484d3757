import { useRef, useState } from 'react';
import type { GestureResponderEvent } from 'react-native';
import type { Point, Stroke } from './strokes';

interface Finger {
  identifier: unknown;
  /** Where the pad lies on the page. */
  origin: Point;
  points: Point[];
}

/**
 * Follows one finger, or the mouse, over the view that gets `handlers`; a palm that comes to rest beside it draws
 * nothing. Gives the stroke under way, and calls `onStroke` with each finished one.
 */
export function useFinger(toStroke: (onPad: Point) => Point, onStroke: (stroke: Stroke) => void) {
  const finger = useRef<Finger>(undefined);
  const [stroke, setStroke] = useState<Stroke>();

  const touchIn = ({ nativeEvent }: GestureResponderEvent) =>
    nativeEvent.changedTouches.find(({ identifier }) => identifier === finger.current?.identifier);

  const follow = (event: GestureResponderEvent) => {
    const touch = touchIn(event);
    if (!finger.current || !touch) return;
    const { origin, points } = finger.current;
    points.push(toStroke([touch.pageX - origin[0], touch.pageY - origin[1]]));
    setStroke([...points]);
  };
  const begin = (event: GestureResponderEvent) => {
    const [touch] = event.nativeEvent.changedTouches;
    if (finger.current || !touch) return;
    const origin: Point = [touch.pageX - touch.locationX, touch.pageY - touch.locationY];
    finger.current = { identifier: touch.identifier, origin, points: [] };
    follow(event);
  };
  const end = () => {
    if (finger.current) onStroke(finger.current.points);
    finger.current = undefined;
    setStroke(undefined);
  };

  const handlers = {
    onStartShouldSetResponder: () => true,
    // True keeps Android's own views from taking the touch over.
    onResponderGrant: () => true,
    onResponderTerminationRequest: () => false,
    onResponderStart: begin,
    onResponderMove: follow,
    onResponderEnd: (event: GestureResponderEvent) => touchIn(event) && end(),
    onResponderRelease: end,
    onResponderTerminate: end,
  };
  return { stroke, handlers };
}
