import { union } from 'es-toolkit';
import { levelOf } from '../boards/access';
import { withoutStrangers } from '../boards/members';
import type { Service } from '../Service';
import { LIVE, type RecordChanges, type StoredRecord } from '../storage/RecordChanges';
import type { TimeEntry } from '../time/TimeLog';
import { adaptRecurrence, adaptToBoard, copyRecord, findSameNamed } from './copyCard';
import { copyCustomValues, findSameField } from './copyCustomValues';
import type { MovedCards } from './MovedCards';
import { moveMyDayEntries } from './moveMyDayEntries';

/**
 * Moves a card to another board, where it gets a new ID. Its checklists, attachments, feed, time entries and
 * My Day entries move with it, and so do the marks of unread comments. The tags and custom values that the other board
 * has no place for return when the card moves on to a board that has one.
 */
export function moveCard(
  { updates, timeLog, movedCards }: Service,
  changes: RecordChanges,
  card: StoredRecord,
  section: StoredRecord,
): StoredRecord {
  const board = section.scope;
  const formers = findFormerContent(movedCards, changes, card);
  const { tags, owners } = adaptToBoard(changes, card, board);
  const moved = copyRecord(changes, card, board, {
    owners,
    tags: union(
      tags as string[],
      formers.flatMap(({ former, boardsSince }) => findTagsLeftBehind(changes, former, boardsSince, board)),
    ),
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
  for (const { former, boardsSince } of formers) {
    const isLeftBehind = (field: StoredRecord) =>
      !boardsSince.some((since) => findSameField(changes, field, since));
    copyCustomValues(changes, former, moved, isLeftBehind);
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

/**
 * Returns the records that a card had on its earlier boards, the latest first, and where it has been since. It leaves out
 * boards that the caller can't see, because the card must not carry their content to other people.
 */
function findFormerContent(movedCards: MovedCards, changes: RecordChanges, card: StoredRecord) {
  const formers = movedCards.findFormers(changes, card);
  const boards = [card, ...formers].map(({ scope }) => scope);
  return formers
    .map((former, index) => ({ former, boardsSince: boards.slice(0, index + 1) }))
    .filter(({ former }) => levelOf(changes, former) !== null);
}

/** Returns the board's tags that the card had before it moved to boards without tags of the same name. */
function findTagsLeftBehind(
  changes: RecordChanges,
  former: StoredRecord,
  boardsSince: readonly string[],
  board: string,
): string[] {
  const leftBehind = (former.data.tags as string[]).filter(
    (id) =>
      changes.find('tag', id)?.state === LIVE &&
      boardsSince.every((since) => findSameNamed(changes, 'tag', [id], since).length === 0),
  );
  return findSameNamed(changes, 'tag', leftBehind, board);
}

/** Updates the copy of each running time entry that its user's record holds. */
function moveRunningTrackers(changes: RecordChanges, entries: readonly TimeEntry[]): void {
  for (const entry of entries) {
    const user = entry.stopTime === null && changes.find('user', entry.publicUserId);
    if (user) changes.set(user, { activeTimeTracker: entry });
  }
}
