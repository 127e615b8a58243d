import { atom, useStore } from 'jotai';
import { useCallback } from 'react';
import { MyDayEntryStatus } from '../../../model/enums/MyDayEntryStatus';
import type { CardRecord } from '../../../model/records/CardRecord';
import type { MyDayEntryRecord } from '../../../model/records/MyDayEntryRecord';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { updateMyDayEntry } from '../myDay/myDayEntryUpdates';
import { StatusPositioning } from '../myDay/StatusPositioning';
import { getChildren } from '../store/getChildren';
import { useStoreWriter } from '../store/useStoreWriter';
import type { RecordEdit } from '../updates/RecordEdit';
import type { SyncUpdates } from '../updates/SyncUpdates';
import { updateCards } from './cardUpdates';

type Reminders = Pick<CardRecord, 'userReminders' | 'userRemindersUpdateTime'>;

/**
 * The reminders that completing cards has removed, by card. The service restores them as well, but a user who reopens a
 * card offline still wants to be reminded.
 */
const removedRemindersAtom = atom(() => new Map<string, Reminders>());

interface Request {
  readonly cardIds: Iterable<string>;
  readonly checked: boolean;
  readonly removedReminders: Map<string, Reminders>;
}

function setChecked(
  store: SyncStoreSnapshot,
  { cardIds, checked, removedReminders }: Request,
): SyncUpdates | undefined {
  const updates = [...cardIds].flatMap((id): RecordEdit<'card'>[] => {
    const card = store.card.get(id);
    if (card?.isChecked !== !checked) return [];
    const isChecked = { id, key: 'isChecked', value: checked } as const;
    if (checked) {
      removedReminders.set(id, card);
      return [isChecked, { id, key: 'userReminders', value: null }];
    }
    const { userReminders: removed, userRemindersUpdateTime: time } = removedReminders.get(id) ?? {};
    if (card.userReminders !== null || !removed?.length) return [isChecked];
    return [
      isChecked,
      { id, key: 'userReminders', value: removed },
      // Another device may have changed them since. The service then refuses these and restores the later ones.
      ...(time ? [{ id, key: 'userRemindersUpdateTime', value: time } as const] : []),
    ];
  });
  const { cards } = updateCards({ cards: store.card, updates, clientSyncCounter: store.clientSyncCounter });
  if (cards.size === 0) return undefined;
  return { card: [...cards.values()], myDayEntry: checked ? checkMyDayEntries(store, cards.keys()) : [] };
}

function checkMyDayEntries(store: SyncStoreSnapshot, cardIds: Iterable<string>): MyDayEntryRecord[] {
  const { clientSyncCounter } = store;
  const changed = new Map<string, MyDayEntryRecord>();
  for (const cardId of cardIds) {
    for (const entry of getChildren(store.tasksMyDayEntryIds, cardId, store.myDayEntry)) {
      if (entry.status !== MyDayEntryStatus.UNCHECKED) continue;
      // Include this batch's changes, so that entries checked together get different positions.
      const current = Array.from(store.myDayEntry.values(), (other) => changed.get(other.id) ?? other);
      const position = StatusPositioning.getStatusChangeNewPosition(current, entry);
      const value = MyDayEntryStatus.CHECKED;
      const model = updateMyDayEntry({ model: entry, key: 'status', value, clientSyncCounter });
      changed.set(entry.id, updateMyDayEntry({ model, key: 'position', value: position, clientSyncCounter }));
    }
  }
  return [...changed.values()];
}

/**
 * Checking a card also removes its reminders and checks its My Day entries; unchecking only restores the reminders.
 * Checkboxes use `useUpdateCardsIsChecked`, which asks about open checklist items first.
 */
export function useSyncUpdateCardsChecked(): (cardIds: Iterable<string>, checked: boolean) => void {
  const removedReminders = useStore().get(removedRemindersAtom);
  const write = useStoreWriter(setChecked);
  return useCallback(
    (cardIds, checked) => write({ cardIds, checked, removedReminders }),
    [write, removedReminders],
  );
}
