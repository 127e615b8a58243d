/*
 * Renders the panes that open over My Day. Which task or card is open comes from the route, so
 * opening and closing them is navigation, whereas the external card is chosen by the parent and
 * passed in as a prop.
 */
import type { MyDayEntryRecord } from '../../../../model/records/MyDayEntryRecord';
import { updateTaskStatus } from '../../../data/tasks/updateTaskStatus';
import { LazyModule, useLazyModule } from '../../../kit/hooks/LazyModule';
import { useSelectedTaskOrCard } from '../../../navigation/routes/useSelectedTaskOrCard';
import { useTaskRouter } from '../../../navigation/routes/useTaskRouter';
import { OpenedCardModal } from '../../../widgets/cardPane/OpenedCardModal';
import { useChangeTaskStatus } from '../../../widgets/subTasks/useChangeTaskStatus';
import { OpenedTaskModal } from '../../../widgets/taskPane/OpenedTaskModal';

const externalModule = new LazyModule(() => import('./ExternalCardModal'));

interface MyDayPanesProps {
  externalEntry: MyDayEntryRecord | null;
  onCloseExternal: () => void;
}

/** The pane of the task or card that the path names, or of the chosen card of an external service. */
export function MyDayPanes({ externalEntry, onCloseExternal }: MyDayPanesProps) {
  const { selectedTaskId, selectedTaskActivityId, selectTask, deselectTask } = useTaskRouter();
  // The route holds a single id that may belong to a card or a task, and this resolves it to
  // either.
  const [card, task] = useSelectedTaskOrCard(selectedTaskId);
  // The external pane's code is not asked for until an external entry has been chosen.
  const external = useLazyModule(externalModule, externalEntry !== null);
  // Adapts the argument order: `updateTaskStatus` takes the id and status first and returns a
  // function that takes the client.
  const changeStatus = useChangeTaskStatus((id, status, client) => updateTaskStatus(id, status)(client));
  return (
    <>
      <OpenedTaskModal task={task} onTaskStatusChange={changeStatus} onClose={deselectTask} />
      <OpenedCardModal
        card={card}
        analyticsSource="my_day"
        selectedTaskActivityId={!!selectedTaskActivityId}
        toggleCardActivityDrawer={() => card && selectTask(card.id, !selectedTaskActivityId)}
        deselectCard={deselectTask}
        onRemoveFromMyDay={deselectTask}
      />
      {external && <external.ExternalCardModal entry={externalEntry} onClose={onCloseExternal} />}
    </>
  );
}
