/*
 * Refreshes the external item behind one entry: it requests the item, merges the reply over the
 * known info and writes the entry only if the result differs. The caller gets the merged info in
 * both cases. A failed request rejects the promise before anything is written.
 */
import { isEqual } from 'es-toolkit';
import type { MyDayObjectInfo } from '../../../model/records/MyDayEntryRecord';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { useServiceRequest } from '../rest/useServiceRequest';
import { fetchSyncHttpExternalProvider } from './fetchSyncHttpExternalProvider';
import { useSyncUpdateMyDayEntries } from './useSyncUpdateMyDayEntries';

/** Fetches an item of an external service again, and stores it in its My Day entry if it has changed. */
export function useSyncProviderExtended() {
  const fetchObject = useServiceRequest(fetchSyncHttpExternalProvider);
  const updateMyDayEntries = useSyncUpdateMyDayEntries();
  const fetchAndUpdateExtendedObjectInfo = useStableCallback(
    async (id: string, objectInfo: MyDayObjectInfo): Promise<MyDayObjectInfo> => {
      // The reply is spread last, so its fields win, while fields that it lacks keep their old
      // values.
      const value = { ...objectInfo, ...(await fetchObject(objectInfo.provider, objectInfo.externalId)) };
      // The merged object is always a new one, so only a comparison by content can tell that
      // nothing changed.
      if (!isEqual(value, objectInfo)) updateMyDayEntries([{ id, key: 'objectInfo', value }]);
      return value;
    },
  );
  return { fetchAndUpdateExtendedObjectInfo };
}
