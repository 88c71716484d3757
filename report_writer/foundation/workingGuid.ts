import { rwStorage } from './rwStorage';
import { Strings } from './strings';

let opening: { guid: string } | undefined;

/** The guid of the report that is open. */
export const getWorkingGuid = (): string | undefined => opening?.guid;

/** Notes that a report is open. The function it returns undoes that, unless a later opening has taken over. */
export function setWorkingGuid(guid: string): () => void {
  const own = { guid };
  opening = own;
  void rwStorage.storeItem(Strings.WORKING_GUID, guid);
  return () => {
    if (opening !== own) return;
    opening = undefined;
    void rwStorage.removeItem(Strings.WORKING_GUID);
  };
}
