import { deriveId } from '../../../base/deriveId';
import { CustomFieldValueRecord } from '../../../model/records/CustomFieldValueRecord';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { useStoreCreator } from '../store/useStoreCreator';

type Values = Pick<CustomFieldValueRecord, 'cardId' | 'customFieldId' | 'value'>;

function create(store: SyncStoreSnapshot, values: Values) {
  // Two members who fill the same empty field must create the same record.
  const id = deriveId('customFieldValue', values.cardId, values.customFieldId);
  const record = CustomFieldValueRecord.create({
    ...values,
    id,
    valueSyncCounter: store.clientSyncCounter,
    dirty: 1,
  });
  return [record, { customFieldValue: [record] }] as const;
}

/** Use this when the card has no value record for the field yet; otherwise update the existing record. */
export function useSyncCreateCustomFieldValue(): (values: Values) => CustomFieldValueRecord {
  return useStoreCreator(create);
}
