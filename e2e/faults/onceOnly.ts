import type { Record_, Store } from '../../dev_server/src/contract.ts';
import { COMPANY } from './content';

interface Written {
  entity: 'order-note' | 'order-payment';
  /** The fields by which the record is found at the office. */
  where: Record_;
  /** Whether the user was told that it is stored; nothing when the app was killed before. */
  isTold: boolean | undefined;
}

/** Notes and payments. The office stores one that is sent twice as two. */
export class OnceOnly {
  private readonly written: Written[] = [];

  add(written: Written): void {
    this.written.push(written);
  }

  complaints(store: Store): string[] {
    return this.written.flatMap(({ entity, where, isTold }) => {
      const count = store.list(entity, COMPANY, where).length;
      const name = `${entity} ${JSON.stringify(where)}`;
      if (count > 1) return `${name} was added ${count} times`;
      return count === 0 && isTold ? `${name} was told as added and is not there` : [];
    });
  }
}
