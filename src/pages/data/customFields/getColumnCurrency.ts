import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';

/** Returns the currency of the amount that was last added to the field. */
export function getColumnCurrency(store: SyncStoreSnapshot, customFieldId: string): string | undefined {
  return [...store.customFieldValue.values()]
    .filter((record) => record.customFieldId === customFieldId)
    .map(({ value }) => (value as { currency?: string } | null | undefined)?.currency)
    .findLast(Boolean);
}
