import type { CustomViewRecord } from '../../../model/records/CustomViewRecord';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { useStoreCreator } from '../store/useStoreCreator';
import { createCustomView } from './customViewUpdates';

type Values = Pick<CustomViewRecord, 'spaceId' | 'name' | 'metadata'>;

function create(store: SyncStoreSnapshot, values: Values) {
  const record = createCustomView({ ...values, customViews: store.userCustomView.values() });
  return [record, { userCustomView: [record] }] as const;
}

/** The view is added after the user's other views. The returned function throws if the name is invalid. */
export function useSyncCreateCustomView(): (values: Values) => CustomViewRecord {
  return useStoreCreator(create);
}
