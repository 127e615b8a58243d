/*
 * Connects the AI sub-task request to the shared suggestions drawer: each load sends the task's
 * title with the titles it already has, and accepted items are appended to the task.
 */
import { fetchSyncHttpAiSubtasks } from '../../data/ai/aiRequests';
import { useAiRequest } from '../../data/ai/useAiRequest';
import { useSyncContext } from '../../data/store/SyncContext';
import { useUnmount } from '../../kit/hooks/useUnmount';
import { DrawerCommon } from '../ai/DrawerCommon';
import { useSuggestions } from '../ai/useSuggestions';
import { useAppendSubTask } from '../subTasks/useAppendSubTask';
import { readSubTasks } from '../subTasks/useSyncSubTasks';

interface SubtasksSuggestionsDrawerProps {
  taskId: string;
  close: () => void;
}

/** Suggests sub-tasks for a task. Its suggestions also end when its pane closes. */
export function SubtasksSuggestionsDrawer({ taskId, close }: SubtasksSuggestionsDrawerProps) {
  const { read } = useSyncContext();
  const request = useAiRequest(fetchSyncHttpAiSubtasks);
  const append = useAppendSubTask(taskId);
  useUnmount(close);
  const suggestions = useSuggestions({
    load(rejected, signal) {
      // Reads the store on each load, so sub-tasks added since the last request count as existing.
      // Rejected suggestions are sent along with them.
      const store = read();
      const existing = readSubTasks(store, taskId).group.map(({ title }) => title);
      const title = store.task.get(taskId)?.title ?? '';
      return request({ title, existingItems: [...existing, ...rejected] }, signal);
    },
    // The reversal makes a copy, so the array that belongs to the suggestions hook stays as it
    // was.
    onAdd: (items) => append(items.toReversed()),
    close,
  });
  return <DrawerCommon {...suggestions} close={close} />;
}
