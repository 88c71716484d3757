import { useEffect, useState } from 'react';
import { logFailure } from '../../foundation/errorLog';
import { type FoundOrder, searchOrders } from '../../sync/otherOrders';

interface Pages {
  text: string;
  orders: FoundOrder[];
  /** How many pages have come. */
  count: number;
  state: 'loading' | 'idle' | 'ended' | 'failed';
}

const firstPage = (text: string): Pages => ({ text, orders: [], count: 0, state: 'loading' });

/** One list of orders, fetched page by page. An answer to an earlier text is dropped. */
export function useOrderPages(firstText?: string) {
  const [pages, setPages] = useState(firstText === undefined ? undefined : firstPage(firstText));

  useEffect(() => {
    if (pages?.state !== 'loading') return;
    const settle = (next: Partial<Pages>) => setPages((now) => (now === pages ? { ...pages, ...next } : now));
    searchOrders(pages.text, pages.count + 1).then(
      (found) =>
        settle({
          // A new order shifts the pages, so that an order can come twice.
          orders: [
            ...pages.orders,
            ...found.filter((it) => !pages.orders.some((had) => had.orderId === it.orderId)),
          ],
          count: pages.count + 1,
          state: found.length > 0 ? 'idle' : 'ended',
        }),
      (error) => {
        logFailure(error, '(RW) OrderSearch', 'fetchOrders()');
        settle({ state: 'failed' });
      },
    );
  }, [pages]);

  const resume = (from: Pages['state']) =>
    setPages((now) => (now?.state === from ? { ...now, state: 'loading' } : now));
  return {
    pages,
    // The search field also calls this when it loses the focus. A tap on a result must not start the list again.
    search: (text: string) =>
      setPages((now) =>
        now?.text === text && (now.state !== 'failed' || now.count > 0) ? now : firstPage(text),
      ),
    clear: () => setPages(undefined),
    more: () => resume('idle'),
    retry: () => resume('failed'),
  };
}
