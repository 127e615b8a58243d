/*
 * Turns the store's records into a flat list of searchable texts, each with an ID, a category and
 * the details that go with a result. The chosen sources decide which kinds of record are read, and
 * two filters built once per call decide which tasks and cards pass. Sub-tasks, attachments and
 * checklist parts aren't filtered by their own fields: they pass or fail with the task or card
 * they belong to. The order in which texts are added matters, so the notes of tasks and cards wait
 * in a second list until the titles are in.
 */
import { TaskStatus } from '../../../model/enums/TaskStatus';
import type { CardRecord } from '../../../model/records/CardRecord';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import type { RecordsByKind } from '../../../model/store/SyncStoreEvents';
import { createRangeFilter } from '../filters/createRangeFilter';
import { calculateDaysRangeByPreset } from '../filters/getDateFilterRange';
import { isSubTask, isSubTaskVisible, isTaskVisibleInGroup } from '../tasks/taskPredicates';
import {
  SEARCH_SOURCES,
  UserSearchCategory,
  type UserSearchDocument,
  type UserSearchMeta,
  type UserSearchOptions,
} from './UserSearchDocument';

/** Returns every text that a search with these options looks in. Equally ranked results keep this order. */
export function getSearchDocuments(
  store: RecordsByKind,
  options: UserSearchOptions,
  now: number,
): UserSearchDocument[] {
  // An empty list of sources means the same as a missing one: all of `SEARCH_SOURCES`.
  const sources = new Set(options.searchSources?.length ? options.searchSources : SEARCH_SOURCES);
  const { acceptsTask, acceptsCard } = createFilters(options, now);
  const documents: UserSearchDocument[] = [];
  // Holds the notes of top-level tasks and of cards. Adding them at once would put the note of one
  // task before the title of the next.
  const notes: UserSearchDocument[] = [];
  const add = (searchCategory: UserSearchCategory, id: string, text: string, meta?: UserSearchMeta) =>
    documents.push({ id, searchCategory, text, meta });
  // Resolves a sub-task to its parent with a single lookup, and returns any other task as it is.
  // The result is undefined if the parent isn't in the store, so callers have to check it.
  const getTopLevelTask = (task: TaskRecord | undefined) =>
    task && isSubTask(task) ? store.task.get(task.parentGlobalTaskId ?? '') : task;
  const getBoardId = (card: CardRecord) => store.section.get(card.sectionId)?.boardId;
  // Adds a text that belongs to a card, provided that the card is in the store and passes the card
  // filter. The metadata names the card, because `id` is that of the part.
  const addCardPart = (searchCategory: UserSearchCategory, id: string, text: string, cardId = '') => {
    const card = store.card.get(cardId);
    if (card && acceptsCard(card)) add(searchCategory, id, text, { cardId, boardId: getBoardId(card) });
  };

  if (sources.has('listTitles')) {
    for (const { id, name, isDeleted } of store.category.values()) {
      if (!isDeleted) add(UserSearchCategory.CATEGORY, id, name);
    }
  }
  for (const task of store.task.values()) {
    const owner = getTopLevelTask(task);
    // These checks look at the owner. A sub-task whose own due date is in range is still left out
    // if its parent's due date isn't.
    if (!owner || !isTaskVisibleInGroup(owner) || !acceptsTask(owner)) continue;
    const list = store.category.get(owner.categoryId);
    if (!list || list.isDeleted) continue;
    const { id, title, note } = task;
    const meta = { taskStatus: task.status, categoryId: task.categoryId };
    // A task that isn't a sub-task is its own owner, so comparing the objects is enough to tell
    // the two kinds apart.
    if (task === owner) {
      // The suffix keeps two texts of one record apart: a task `t1` gives `t1:title` and
      // `t1:note`.
      if (sources.has('taskTitles')) add(UserSearchCategory.TASK, `${id}:title`, title, meta);
      if (sources.has('notes') && note) {
        notes.push({ id: `${id}:note`, searchCategory: UserSearchCategory.TASK_NOTE, text: note, meta });
      }
    } else if (sources.has('subTasks') && isSubTaskVisible(task)) {
      add(UserSearchCategory.SUB_TASK, `${id}:title`, title, meta);
      // Notes of sub-tasks depend on the `subTasks` source, not on `notes`, and directly follow
      // their title.
      if (note) add(UserSearchCategory.SUB_TASK, `${id}:note`, note, meta);
    }
  }
  if (sources.has('tags')) {
    for (const { id, name, color, isDeleted } of store.label.values()) {
      if (!isDeleted) add(UserSearchCategory.LABEL, id, name, { tagOrlabelColor: color });
    }
  }
  for (const card of store.card.values()) {
    if (!acceptsCard(card)) continue;
    const { id, name, note } = card;
    const meta = { cardStatus: card.status, boardId: getBoardId(card), isChecked: card.isChecked };
    if (sources.has('taskTitles')) add(UserSearchCategory.CARD, `${id}:title`, name, meta);
    if (sources.has('notes') && note) {
      notes.push({ id: `${id}:note`, searchCategory: UserSearchCategory.CARD_NOTE, text: note, meta });
    }
  }
  if (sources.has('boardTitles')) {
    for (const { id, name, emoji } of store.board.values()) {
      add(UserSearchCategory.BOARD, id, name, { boardEmoji: emoji });
    }
  }
  if (sources.has('tags')) {
    for (const { id, name, color } of store.tag.values()) {
      add(UserSearchCategory.TAG, id, name, { tagOrlabelColor: color });
    }
  }
  for (const note of notes) documents.push(note);
  if (sources.has('attachments')) {
    for (const { id, displayName, globalTaskId: taskId } of store.attachment.values()) {
      // For an attachment of a sub-task, the parent decides whether it passes and supplies the
      // list, while `taskId` still names the sub-task.
      const owner = getTopLevelTask(store.task.get(taskId));
      if (owner && acceptsTask(owner)) {
        add(UserSearchCategory.TASK_ATTACHMENT, id, displayName, { taskId, categoryId: owner.categoryId });
      }
    }
    for (const { id, displayName, cardId } of store.cardAttachment.values()) {
      addCardPart(UserSearchCategory.CARD_ATTACHMENT, id, displayName, cardId);
    }
  }
  if (sources.has('subTasks')) {
    for (const { id, name, cardId } of store.cardChecklist.values()) {
      addCardPart(UserSearchCategory.CARD_CHECKLIST, id, name, cardId);
    }
    for (const { id, name, checklistId } of store.checklistItem.values()) {
      // An item names only its checklist, so its card is looked up through that.
      addCardPart(
        UserSearchCategory.CARD_CHECKLIST_ITEM,
        id,
        name,
        store.cardChecklist.get(checklistId)?.cardId,
      );
    }
  }
  return documents;
}

/**
 * Computes the date range once for both filters, rather than for each record. Without a date
 * filter, dates aren't looked at.
 */
function createFilters({ ignoreCompleted, searchDateFilter }: UserSearchOptions, now: number) {
  const range = searchDateFilter && calculateDaysRangeByPreset(searchDateFilter, now);
  const isCardInRange = range && createRangeFilter(...range, true);
  return {
    // Both ends of the range are included. With a range from 100 to 200, a due date of 200 passes
    // and 201 doesn't. A task without a due date passes only if there is no range.
    acceptsTask: ({ status, dueDate }: TaskRecord) =>
      !(ignoreCompleted && (status === TaskStatus.CHECKED || status === TaskStatus.DONE)) &&
      (!range || (dueDate != null && range[0] <= dueDate && dueDate <= range[1])),
    // For cards, `isChecked` decides what counts as completed, not the card's status.
    acceptsCard: (card: CardRecord) =>
      !(ignoreCompleted && card.isChecked) && (isCardInRange?.(card) ?? true),
  };
}
