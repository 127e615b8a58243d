import { union } from 'es-toolkit';
import { withoutStrangers } from '../boards/members';
import type { Service } from '../Service';
import { LIVE, type RecordChanges, type StoredRecord } from '../storage/RecordChanges';
import type { TimeEntry } from '../time/TimeLog';
import { adaptRecurrence, adaptToBoard, copyRecord, findSameNamed } from './copyCard';
import { copyCustomValues, findSameField } from './copyCustomValues';
import { moveMyDayEntries } from './moveMyDayEntries';

/**
 * Moves a card to another board, where it gets a new ID. Its checklists, attachments, feed, time entries and
 * My Day entries move with it, and so do the marks of unread comments. The tags and custom values that the other board
 * has no place for return when the card does.
 */
export function moveCard(
  { updates, timeLog, movedCards }: Service,
  changes: RecordChanges,
  card: StoredRecord,
  section: StoredRecord,
): StoredRecord {
  const board = section.scope;
  const former = movedCards.findFormer(changes, card, board);
  const { tags, owners } = adaptToBoard(changes, card, board);
  const moved = copyRecord(changes, card, board, {
    owners,
    tags: union(tags as string[], former ? findTagsLeftBehind(changes, former, card.scope) : []),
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
  copyCustomValues(changes, card, moved);
  if (former) copyCustomValues(changes, former, moved, (field) => !findSameField(changes, field, card.scope));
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

/** Returns the tags that a card had before it moved to a board without tags of the same name. */
function findTagsLeftBehind(changes: RecordChanges, former: StoredRecord, otherBoard: string): string[] {
  const tags = former.data.tags as string[];
  return tags.filter(
    (id) =>
      changes.find('tag', id)?.state === LIVE && findSameNamed(changes, 'tag', [id], otherBoard).length === 0,
  );
}

/** Updates the copy of each running time entry that its user's record holds. */
function moveRunningTrackers(changes: RecordChanges, entries: readonly TimeEntry[]): void {
  for (const entry of entries) {
    const user = entry.stopTime === null && changes.find('user', entry.publicUserId);
    if (user) changes.set(user, { activeTimeTracker: entry });
  }
}
