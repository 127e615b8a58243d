import type { LabelRecord } from '../../../model/records/LabelRecord';
import { createRecordsSelector } from '../store/createRecordsSelector';
import { useSyncStoreSubscription } from '../store/useSyncStoreSubscription';

const liveLabelsSelector = createRecordsSelector({
  kind: 'label',
  createPredicate:
    () =>
    ({ isDeleted }) =>
      !isDeleted,
});

/** Returns the labels that are not deleted, by ID. */
export function useSyncLabelsModelViewsMap(): ReadonlyMap<string, LabelRecord> {
  return useSyncStoreSubscription(liveLabelsSelector).records;
}
