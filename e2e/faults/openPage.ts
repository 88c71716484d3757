import { isOnline } from '@/foundation/isOnline';
import type { AppStore } from '@/store/createStore';
import { fetchInspectionDetailByUUID } from '@/store/orders/details';
import { refreshQuietly } from '@/store/orders/orderExtras';

/** An order's page in view, which follows the office and the sync as `useShownOrder` does. */
export class OpenPage {
  private orderUUID = '';
  private isOutdated = false;
  private refresh = new AbortController();
  private sync = '';
  private readonly store: AppStore;

  constructor(store: AppStore) {
    this.store = store;
    store.subscribe(() => this.follow());
  }

  async open(orderUUID: string): Promise<void> {
    this.orderUUID = orderUUID;
    await this.store.dispatch(fetchInspectionDetailByUUID(orderUUID));
    this.bringUpToDate();
  }

  /** The office has told that an order was changed, or the connection is back. */
  bringUpToDate(changed = this.orderUUID): void {
    if (!changed || changed !== this.orderUUID) return;
    this.isOutdated = true;
    this.follow();
  }

  private follow(): void {
    const { loader, params } = this.store.getState();
    const sync = String(params.params.isSyncing);
    const hasSynced = sync !== this.sync && (sync === 'false' || sync === 'failed');
    this.sync = sync;
    if (!this.orderUUID) return;
    if (hasSynced && isOnline()) this.reload();
    // what shows the loader may change the order, and is waited for
    if (loader.isLoading) this.refresh.abort();
    else if (this.isOutdated && isOnline()) {
      this.isOutdated = false;
      this.reload();
      this.refresh.abort();
      this.refresh = new AbortController();
      void this.store.dispatch(refreshQuietly(this.orderUUID, this.refresh.signal));
    }
  }

  private reload(): void {
    void this.store.dispatch(fetchInspectionDetailByUUID(this.orderUUID));
  }
}
