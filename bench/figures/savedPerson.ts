/*
 * Times the storing of one changed field of a client beside a single UPDATE, once among few
 * clients and once among many. Both sides write through the same transaction function, so the gap
 * is what the store function adds.
 */
import { db } from '@/database/db';
import { storeSavedPerson } from '@/database/queries/savedPerson';
import { CLIENT_TABLE_STRUCTURE } from '@/database/tables/clientTable';
import { fillTable, freshDatabase } from '../../tests/support/freshDatabase';
import { figure } from '../figure';

const amongClients = (count: number) =>
  figure({
    name: `Write a saved person among ${count.toLocaleString('en')} clients`,
    times: 200,
    async prepare() {
      await freshDatabase();
      const clients = Array.from({ length: count }, (_, n) => ({
        id: `client-${n}`,
        first: 'Ann',
        last: `Lee ${n}`,
      }));
      await fillTable('Client', CLIENT_TABLE_STRUCTURE, clients);
      // The last client inserted, 'client-119' among 120. It must exist, as an UPDATE that matches
      // no row succeeds without writing.
      return `client-${count - 1}`;
    },
    work: (id) => storeSavedPerson('client', id, { stateId: 44 }, false, db.writeTransaction),
    bare: (id) => db.writeTransaction((tx) => tx.run('UPDATE Client SET state_id = 44 WHERE id = ?', [id])),
  });

export const standard = amongClients(120);
export const large = amongClients(30_000);
