import { useRef, useState } from 'react';
import type { Place } from '../../document/find';
import { orderComments, shownComments } from '../../document/narrative/changes';
import { useDocument, useEdit } from '../../store/hooks';

const PAUSE_MS = 3000;

/** The order of a line's cards. A move shows at once, and is saved after a pause or by `saveCommentReorder`. */
export function useMoves(at: Place) {
  const edit = useEdit('NarrativeLineItemDetails, saveCommentReorder');
  const [moved, setMoved] = useState<string[]>();
  const uuids = useDocument((report) => shownComments(report, at, moved));
  const waiting = useRef<{ order: string[]; timer: ReturnType<typeof setTimeout> }>(undefined);

  const saveCommentReorder = () => {
    if (!waiting.current) return;
    clearTimeout(waiting.current.timer);
    void edit(orderComments(at, waiting.current.order));
    waiting.current = undefined;
    setMoved(undefined);
  };
  /** Gives the new order. */
  const moveItem = (uuid: string, step: -1 | 1) => {
    const order = uuids.filter((other) => other !== uuid);
    order.splice(uuids.indexOf(uuid) + step, 0, uuid);
    clearTimeout(waiting.current?.timer);
    waiting.current = { order, timer: setTimeout(saveCommentReorder, PAUSE_MS) };
    setMoved(order);
    return order;
  };
  return { uuids, moveItem, saveCommentReorder };
}
