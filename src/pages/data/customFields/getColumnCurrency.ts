import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';

/** Returns the currency of the amount that was last added to the field. */
export function getColumnCurrency(store: SyncStoreSnapshot, customFieldId: string): string | undefined {
  const amounts = [...store.customFieldValue.values()].filter(
    (record) => record.customFieldId === customFieldId && record.value !== null,
  );
  const { currency } = (amounts.at(-1)?.value ?? {}) as { currency?: string };
  return currency;
}
