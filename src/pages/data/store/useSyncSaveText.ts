import { useLayoutEffect, useRef } from 'react';
import { RecordUtils } from '../../../model/records/RecordUtils';
import type { StoreRecords } from '../../../model/store/StoreRecords';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { changeRecord } from '../updates/changeRecord';
import { useSyncContext } from './SyncContext';

interface TextFields {
  board: 'name';
  card: 'name' | 'note';
  cardChecklist: 'name';
  checklistItem: 'name';
  customFieldValue: 'value';
  groceryBoard: 'name';
  groceryCard: 'name';
  section: 'name';
  tag: 'name';
  task: 'title' | 'note';
}

/**
 * Returns a function that saves what was typed into a field of a record.
 *
 * `outdatedTime` tells the service that the user hasn't seen the stored text. It then keeps that text and returns the
 * user's in a notification. With the current time, the stored text would be lost without a trace.
 *
 * If the record has left the store while the user typed, for example because somebody has archived the card or moved
 * it to another board, the text is written to the last known copy. The service applies it to the record's successor,
 * or returns it in a notification.
 */
export function useSyncSaveText<K extends keyof TextFields>(kind: K, id: string) {
  const { read, update } = useSyncContext();
  const find = () => (read()[kind] as ReadonlyMap<string, StoreRecords[K]>).get(id);
  const lastCopy = useRef<StoreRecords[K]>(undefined);
  useLayoutEffect(() => {
    const copy = find();
    if (copy || lastCopy.current?.id !== id) lastCopy.current = copy;
  });
  return useStableCallback((key: TextFields[K], value: unknown, outdatedTime?: number): void => {
    const { user, clientSyncCounter } = read();
    // After a sign-out the store is empty, and what is written to it would go to the next account.
    const record = find() ?? (user.size > 0 ? lastCopy.current : undefined);
    if (!record || RecordUtils.isEqual((record as unknown as Record<string, unknown>)[key], value)) return;
    const timeField = `${key}UpdateTime` in record ? `${key}UpdateTime` : 'lastUpdateDate';
    const values = { [key]: value, ...(outdatedTime !== undefined && { [timeField]: outdatedTime }) };
    const changed = changeRecord(kind, record, values as Partial<StoreRecords[K]>, clientSyncCounter);
    update({ [kind]: [changed] });
  });
}
