import { withoutStrangers } from '../boards/members';
import { MyDayObjectType } from '../kinds/enums';
import type { Service } from '../Service';
import type { RecordChanges, StoredRecord } from '../storage/RecordChanges';
import type { TimeEntry } from '../time/TimeLog';
import { adaptRecurrence, adaptToBoard, copyRecord } from './copyCard';
import type { MovedCards } from './MovedCards';

/**
 * Moves a card to another board, where it gets a new ID. Its checklists, attachments, feed, time entries and
 * My Day entries move with it, and so do the marks of unread comments.
 */
export function moveCard(
  { updates, timeLog, movedCards }: Service,
  changes: RecordChanges,
  card: StoredRecord,
  section: StoredRecord,
): StoredRecord {
  const board = section.scope;
  const moved = copyRecord(changes, card, board, {
    ...adaptToBoard(changes, card, board),
    recurrence: adaptRecurrence(changes, card, section),
    creationDate: card.data.creationDate,
    sectionId: section.id,
  });
  for (const field of ['userReminders', 'hasUnreadActivity', 'unreadChatMentionCount'])
    changes.copyPersonal(card, moved, field);
  for (const checklist of changes.childrenOf(card, 'cardChecklist')) {
    changes.move(checklist, board, { cardId: moved.id });
    for (const item of changes.childrenOf(checklist, 'checklistItem')) {
      const { owners } = item.data;
      changes.move(item, board, owners ? { owners: withoutStrangers(owners, changes.findByKey(board)) } : {});
    }
  }
  for (const attachment of changes.childrenOf(card, 'cardAttachment')) {
    changes.move(attachment, board, { cardId: moved.id });
  }
  moveMyDayEntries(movedCards, changes, card, moved);
  updates.moveCard(card, moved);
  timeLog.moveCard(card, moved);
  moveRunningTrackers(changes, timeLog.ofCard(moved));
  movedCards.add(card, moved);
  // A late push must not trigger the rule on the old board.
  changes.set(card, { recurrence: null });
  changes.remove(card);
  return moved;
}

/** Updates the copy of each running time entry that its user's record holds. */
function moveRunningTrackers(changes: RecordChanges, entries: readonly TimeEntry[]): void {
  for (const entry of entries) {
    const user = entry.stopTime === null && changes.find('user', entry.publicUserId);
    if (user) changes.set(user, { activeTimeTracker: entry });
  }
}

/** Replaces the My Day entries of `old` with entries for `card`, for every user who can access the card. */
export function moveMyDayEntries(
  movedCards: MovedCards,
  changes: RecordChanges,
  old: StoredRecord,
  card: StoredRecord,
): void {
  for (const entry of changes.childrenOf(old, 'myDayEntry')) {
    if (changes.levelOf(entry.scope.slice('user/'.length), card.scope) !== null) {
      const successor = copyRecord(changes, entry, entry.scope, {
        referencedObjectId: card.id,
        referencedObjectType: MyDayObjectType.CARD,
      });
      movedCards.add(entry, successor);
    }
    changes.remove(entry);
  }
}
