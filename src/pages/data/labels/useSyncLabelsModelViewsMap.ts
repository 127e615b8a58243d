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

/** The labels that are not deleted, by id. */
export function useSyncLabelsModelViewsMap(): ReadonlyMap<string, LabelRecord> {
  return useSyncStoreSubscription(liveLabelsSelector).records;
}
