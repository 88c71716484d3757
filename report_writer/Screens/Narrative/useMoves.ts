import { useRef, useState } from 'react';
import { useLatest } from '@/components/hooks/useLatest';
import type { Place } from '../../document/find';
import { orderComments, shownComments } from '../../document/narrative/changes';
import { useDocument, useEdit } from '../../store/hooks';

const PAUSE_MS = 3000;

/**
 * The order of a line's cards. A pull sorts the comments anew, by when each was put into the report. On the open screen
 * they keep their places, so that no card leaves the inspector who works in it. New ones head the list.
 *
 * A move shows at once, and is saved after a pause or by `saveCommentReorder`.
 */
export function useMoves(at: Place) {
  const edit = useEdit('NarrativeLineItemDetails, saveCommentReorder');
  const stored = useDocument((report) => shownComments(report, at));
  /** Removed ones too: the library can bring them back. */
  const [places, setPlaces] = useState(stored);
  const added = stored.filter((uuid) => !places.includes(uuid));
  if (added.length > 0) setPlaces([...added, ...places]);
  const uuids = places.filter((uuid) => stored.includes(uuid));
  const shown = useLatest(uuids);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);

  const saveCommentReorder = () => {
    if (!timer.current) return;
    clearTimeout(timer.current);
    timer.current = undefined;
    void edit(orderComments(at, shown.current));
  };
  /** Gives the new order. */
  const moveItem = (uuid: string, step: -1 | 1) => {
    const order = uuids.filter((other) => other !== uuid);
    order.splice(uuids.indexOf(uuid) + step, 0, uuid);
    clearTimeout(timer.current);
    timer.current = setTimeout(saveCommentReorder, PAUSE_MS);
    setPlaces([...order, ...places.filter((other) => !order.includes(other))]);
    return order;
  };
  return { uuids, moveItem, saveCommentReorder };
}
