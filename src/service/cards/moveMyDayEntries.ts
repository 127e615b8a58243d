import { MyDayObjectType } from '../kinds/enums';
import type { RecordChanges, StoredRecord } from '../storage/RecordChanges';
import { copyRecord } from './copyCard';
import type { MovedCards } from './MovedCards';

/** Replaces the My Day entries of `old` with entries for `card`, for every user who can access the card. */
export function moveMyDayEntries(
  movedCards: MovedCards,
  changes: RecordChanges,
  old: StoredRecord,
  card: StoredRecord,
): void {
  for (const entry of changes.childrenOf(old, 'myDayEntry')) {
    const user = entry.scope.slice('user/'.length);
    // The access to a board that the same request has created isn't stored yet.
    if (user === changes.user || changes.levelOf(user, card.scope) !== null) {
      const successor = copyRecord(changes, entry, entry.scope, {
        referencedObjectId: card.id,
        referencedObjectType: MyDayObjectType.CARD,
      });
      movedCards.add(entry, successor);
    }
    changes.remove(entry);
  }
}
