/*
 * Reads the report's upload queue at mount and again on its upload events, except 'sending', and
 * keeps the ids of rows with a `retryCount` above zero.
 */
import { useEffect, useState } from 'react';
import { logFailure } from '../../foundation/errorLog';
import { readUploads } from '../../media/uploadQueue';
import { useGuid } from '../../store/hooks';
import { onUploads } from '../../sync/send/drain';

/** The ids of the items whose upload has failed and still waits. */
export function useFailedUploads(): ReadonlySet<unknown> {
  const guid = useGuid();
  const [ids, setIds] = useState<ReadonlySet<unknown>>(new Set());
  useEffect(() => {
    // A failed read is logged and leaves the earlier ids in place.
    const read = () =>
      readUploads(guid).then(
        (rows) => setIds(new Set(rows.filter(({ retryCount }) => retryCount).map(({ uuid }) => uuid))),
        (error) => logFailure(error, '(RW) ReportMedias', 'getLocalData()'),
      );
    void read();
    return onUploads((event) => {
      if (event.guid === guid && event.state !== 'sending') void read();
    });
  }, [guid]);
  return ids;
}
