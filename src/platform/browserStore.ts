/**
 * A store in the browser's database (IndexedDB), with a name of its own. Each call is one transaction and resolves once
 * that is committed, with the result of the request that `work` returns, if any. `work` must make all its requests at
 * once: one that is made in the callback of another comes too late.
 */
export function browserStore(name: string) {
  let opening: Promise<IDBDatabase> | undefined;

  const open = () => {
    opening ??= new Promise<IDBDatabase>((resolve, reject) => {
      const request = indexedDB.open(name, 1);
      request.onupgradeneeded = () => request.result.createObjectStore('entries');
      request.onerror = () => reject(request.error);
      request.onsuccess = () => {
        // The browser closes the connection, for example when the user clears the site's data.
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
      // Without `commit`, a write blocks the store in Safari when the user leaves the page meanwhile.
      transaction.commit();
      transaction.oncomplete = () => resolve(request instanceof IDBRequest ? request.result : undefined);
      transaction.onabort = () => reject(transaction.error);
    });
  };
}
