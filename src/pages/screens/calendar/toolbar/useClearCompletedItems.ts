/*
 * Archives what the signed-in user has ticked off within a range of time. The returned function
 * reads the store when it is called, picks the matching items, sends one batch of status changes
 * for each kind and announces the total. The new statuses no longer match the search, so a
 * repeated call does not pick the same items again.
 */
import { filterMapToValuesArray } from '../../../../base/filterMapToValuesArray';
import { useI18n } from '../../../../i18n/useI18n';
import { cardDueDateFromString } from '../../../../model/cards/cardDueDate';
import { CardStatus } from '../../../../model/enums/CardStatus';
import { TaskStatus } from '../../../../model/enums/TaskStatus';
import type { SyncStoreSnapshot } from '../../../../model/store/SyncStoreSnapshot';
import { useAuthUserDetailsSelector } from '../../../auth/useAuthUserDetailsSelector';
import { getBoardPermissions } from '../../../data/boards/boardPermissions';
import { useSyncUpdateCards } from '../../../data/cards/useSyncUpdateCards';
import { useSyncContext } from '../../../data/store/SyncContext';
import { useSyncUpdateTasks } from '../../../data/tasks/useSyncUpdateTasks';
import { announce } from '../../../kit/utils/announce';

/**
 * Kept outside the hook so that the selector gets the same array on each render.
 */
const USER_FIELDS = ['id'] as const;

interface CompletedItemsQuery {
  userId: string;
  start: number;
  end: number;
}

/** Finds the checked tasks and cards that are due in the range. Cards of colleagues are left to them. */
function findCompletedItems(store: SyncStoreSnapshot, { userId, start, end }: CompletedItemsQuery) {
  // Both limits belong to the range and are in milliseconds, so a due date has to be in that form
  // before the comparison.
  const isInRange = (time: number) => time >= start && time <= end;
  // A subtask is skipped even if it is ticked, and so is a task without a due date.
  const tasks = filterMapToValuesArray(
    store.task,
    ({ parentGlobalTaskId, dueDate, status }) =>
      !parentGlobalTaskId && dueDate && status === TaskStatus.CHECKED && isInRange(dueDate),
  );
  const cards = filterMapToValuesArray(store.card, ({ sectionId, dueDate, isChecked, status, owners }) => {
    // Being one of several owners is enough. These simple tests come first, so the board is looked
    // up just for cards that pass them.
    if (!isChecked || !dueDate || status !== CardStatus.ACTIVE || !owners.includes(userId)) return false;
    // A card leads to its board through its section. The right to archive is asked for card by
    // card, because the cards can be on different boards.
    const board = store.board.get(store.section.get(sectionId)?.boardId ?? '');
    return (
      isInRange(cardDueDateFromString(dueDate).date) && getBoardPermissions(userId, board).canArchiveCards
    );
  });
  return { tasks, cards };
}

/** Returns a function that archives the user's completed tasks and cards of the shown days. */
export function useClearCompletedItems(start: Date, end: Date): () => void {
  const { formatMessage } = useI18n();
  const { read } = useSyncContext();
  const userId = useAuthUserDetailsSelector(USER_FIELDS)?.id;
  const updateTasks = useSyncUpdateTasks();
  const updateCards = useSyncUpdateCards();
  return () => {
    // Without a user, nothing is changed or announced.
    if (!userId) return;
    // Reading here and not during rendering includes items that were ticked since the last render.
    const found = findCompletedItems(read(), { userId, start: start.getTime(), end: end.getTime() });
    // An empty batch is not sent, for tasks or for cards.
    if (found.tasks.length > 0) {
      updateTasks(found.tasks.map(({ id }) => ({ id, key: 'status', value: TaskStatus.DONE })));
    }
    if (found.cards.length > 0) {
      updateCards(found.cards.map(({ id }) => ({ id, key: 'status', value: CardStatus.ARCHIVED })));
    }
    // The menu offers this even if nothing is completed.
    announce(formatMessage('_.announcements.cleared', { count: found.tasks.length + found.cards.length }));
  };
}
