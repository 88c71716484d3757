/**
 * One store of the browser's database, under a name of its own. Each call is one transaction, done when
 * it is committed; it gives the result of the request that `work` returns, if any. `work` makes all its
 * requests at once: those made in the answer to another come too late.
 */
export function browserStore(name: string) {
  let opening: Promise<IDBDatabase> | undefined;

  const open = () => {
    opening ??= new Promise<IDBDatabase>((resolve, reject) => {
      const request = indexedDB.open(name, 1);
      request.onupgradeneeded = () => request.result.createObjectStore('entries');
      request.onerror = () => reject(request.error);
      request.onsuccess = () => {
        // the browser may end the connection, say when the user clears the site's data
        request.result.onclose = () => {
          opening = undefined;
        };
        resolve(request.result);
      };
    });
    opening.catch(() => {
      opening = undefined;
    });
    return opening;
  };

  return async (mode: IDBTransactionMode, work: (store: IDBObjectStore) => unknown): Promise<unknown> => {
    const db = await open();
    return new Promise((resolve, reject) => {
      const transaction = db.transaction('entries', mode);
      const request = work(transaction.objectStore('entries'));
      // Left to commit by itself, a write of a page that is left meanwhile blocks the store in Safari.
      transaction.commit();
      transaction.oncomplete = () => resolve(request instanceof IDBRequest ? request.result : undefined);
      transaction.onabort = () => reject(transaction.error);
    });
  };
}
