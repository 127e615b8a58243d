import { cardRecordDueDateToString } from '../../../../model/cards/cardDueDate';
import type { VoiceTaskData } from '../../../data/ai/aiRequests';
import { useSyncCreateCard } from '../../../data/cards/useSyncCreateCard';
import { getChildren } from '../../../data/store/getChildren';
import { useSyncContext } from '../../../data/store/SyncContext';
import { useSyncCreateTask } from '../../../data/tasks/useSyncCreateTask';
import { compareSiblings } from '../../../data/updates/compareSiblings';
import { createOneTimeReminder } from '../../../widgets/reminders/changeReminder';

/** Returns a function that creates cards for tasks that belong to a board, and personal tasks for the others. */
export function useAddVoiceTasks(): (tasks: readonly VoiceTaskData[]) => void {
  const { read } = useSyncContext();
  const createCard = useSyncCreateCard();
  const createTask = useSyncCreateTask();
  return (tasks) => {
    const personalTasks: Parameters<typeof createTask>[0][] = [];
    for (const { title, dateTime, listOrBoardId = '', sectionId, tagIds = [], memberIds = [] } of tasks) {
      const store = read();
      const sections = getChildren(store.boardsSectionIds, listOrBoardId, store.section).sort(
        compareSiblings,
      );
      const section = sections.find(({ id }) => id === sectionId) ?? sections[0];
      // The text is a wall clock time, whatever time zone it names.
      const date = dateTime ? Date.parse(dateTime.replace('Z', '')) : null;
      if (section) {
        createCard({
          sectionId: section.id,
          name: title,
          tags: tagIds.filter((id) => store.tag.get(id)?.boardId === listOrBoardId),
          owners: memberIds.filter((id) => store.board.get(listOrBoardId)?.members[id]),
          dueDate: date === null ? null : cardRecordDueDateToString({ date, hasTime: true }),
        });
      } else {
        personalTasks.push({
          title,
          categoryId: store.category.has(listOrBoardId) ? listOrBoardId : null,
          labels: tagIds.filter((id) => store.label.has(id)),
          ...(date === null ? { dueDate: 0 } : createOneTimeReminder(date)),
        });
      }
    }
    // Each new task appears above the others, whereas cards are added below.
    for (const task of personalTasks.toReversed()) createTask(task);
  };
}
