import type { LabelRecord } from '../../../model/records/LabelRecord';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { useStoreCreator } from '../store/useStoreCreator';
import { createLabel } from './labelUpdates';

interface NewLabel {
  readonly name: string;
  readonly color?: string;
}

function create(store: SyncStoreSnapshot, values: NewLabel) {
  const { label, updates } = createLabel({ ...values, labels: store.label });
  return [{ label }, updates] as const;
}

/** The returned function throws a `CreateLabelError` for an empty name, a duplicate or an unknown colour. */
export function useSyncCreateLabel(): (values: NewLabel) => { label: LabelRecord } {
  return useStoreCreator(create);
}
