/*
 * Shows AI suggestions for one list in a card modal and imports the titles that the user accepts.
 * `useSuggestions` drives the process: it calls `load` for new titles and `onAdd` for accepted
 * ones, and its result feeds both the list and the buttons. The store is read on each load and is
 * not subscribed to here.
 */
import { filterMapToValuesArray } from '../../../../base/filterMapToValuesArray';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { fetchSyncHttpAiListTasks } from '../../../data/ai/aiRequests';
import { useAiRequest } from '../../../data/ai/useAiRequest';
import { useSyncContext } from '../../../data/store/SyncContext';
import { isTaskVisibleInGroup } from '../../../data/tasks/taskPredicates';
import { useSyncImportTasks } from '../../../data/tasks/useSyncImportTasks';
import { BackdropCardModal } from '../../../kit/modals/BackdropCardModal';
import { CardModalContent } from '../../../kit/modals/CardModalContent';
import { CardModalContentHeader } from '../../../kit/modals/CardModalContentHeader';
import type { ModalProps } from '../../../kit/modals/openModal';
import { SuggestionButtons } from '../../../widgets/ai/SuggestionButtons';
import { SuggestionList } from '../../../widgets/ai/SuggestionList';
import { useSuggestions } from '../../../widgets/ai/useSuggestions';
import './SuggestTasksModal.css';

interface SuggestTasksModalProps extends ModalProps {
  categoryId: string;
}

/** Suggests tasks for a list. Use with `openModal`, after the user has consented. */
export function SuggestTasksModal({ categoryId, isVisible, onClose }: SuggestTasksModalProps) {
  return (
    <BackdropCardModal isVisible={isVisible} onClose={() => onClose()}>
      <SuggestedTasks categoryId={categoryId} close={() => onClose()} />
    </BackdropCardModal>
  );
}

/**
 * Holds the request and its hooks, while the outer component supplies only the modal frame and the
 * close callback.
 */
function SuggestedTasks({ categoryId, close }: { categoryId: string; close: () => void }) {
  const { read } = useSyncContext();
  const request = useAiRequest(fetchSyncHttpAiListTasks);
  const importTasks = useSyncImportTasks();
  const suggestions = useSuggestions({
    load(rejected, signal) {
      // Reading inside `load` makes each request reflect the list as it is then, including titles
      // imported after an earlier load.
      const { category, task } = read();
      const tasks = filterMapToValuesArray(
        task,
        (each) => each.categoryId === categoryId && isTaskVisibleInGroup(each),
      );
      // Rejected titles are sent along with the present ones, so the service learns of both. With
      // "Milk" in the list and "Bread" rejected, it gets both as existing items.
      const existingItems = [...tasks.map(({ title }) => title), ...rejected];
      // A list that is gone or has no name is sent with an empty title. The signal lets
      // `useSuggestions` cancel the request.
      return request({ title: category.get(categoryId)?.name ?? '', existingItems }, signal);
    },
    onAdd: (titles) => importTasks({ categoryId, titles }),
    close,
  });
  return (
    <CardModalContent>
      <CardModalContentHeader>
        <FormattedMessage id="_.ai.title.suggestions" />
      </CardModalContentHeader>
      <div className="SuggestTasksModal">
        <SuggestionList {...suggestions} />
        <SuggestionButtons {...suggestions} />
      </div>
    </CardModalContent>
  );
}
