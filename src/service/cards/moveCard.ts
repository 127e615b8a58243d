import { withoutStrangers } from '../boards/members';
import type { Service } from '../Service';
import type { RecordChanges, StoredRecord } from '../storage/RecordChanges';
import type { TimeEntry } from '../time/TimeLog';
import { adaptRecurrence, adaptToBoard, copyRecord } from './copyCard';
import { moveMyDayEntries } from './moveMyDayEntries';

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
