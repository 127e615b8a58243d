import { CardAttachmentRecord } from '../../../model/records/CardAttachmentRecord';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import type { RecordData } from '../rest/RecordData';
import { useStoreCreator } from '../store/useStoreCreator';

type Values = RecordData<'cardAttachment'> & { readonly cardId: string };

function create(store: SyncStoreSnapshot, values: Values) {
  const record = store.cardAttachment.get(values.id) ?? CardAttachmentRecord.create({ ...values, dirty: 1 });
  return [record, { cardAttachment: [record] }] as const;
}

/** Attaches an externally hosted file to a card. Uploaded files are attached by `AttachmentsProvider`. */
export function useSyncCreateCardAttachment(): (values: Values) => CardAttachmentRecord {
  return useStoreCreator(create);
}
