/*
 * Shows the pane that fits the kind of the opened item. The item is split into a task, a card and
 * an event, of which at most one is set, and each pane gets its own part. Tasks and cards are
 * looked up in the store by ID, while an event is passed on as it was opened.
 */
import { useState } from 'react';
import { useSyncQueryModelById } from '../../data/store/useSyncQueryModelById';
import { updateTaskStatus } from '../../data/tasks/updateTaskStatus';
import { LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';
import type { DraggableItem, OpenItemOptions } from '../../widgets/calendarGrid/items/CalendarItemActions';
import { OpenedCardModal } from '../../widgets/cardPane/OpenedCardModal';
import type { useEventOperations } from '../../widgets/events/edit/useEventOperations';
import { useChangeTaskStatus } from '../../widgets/subTasks/useChangeTaskStatus';
import { OpenedTaskModal } from '../../widgets/taskPane/OpenedTaskModal';

const editorModule = new LazyModule(() => import('../../widgets/events/edit/EventEditor'));

export interface OpenedItem extends OpenItemOptions {
  readonly item: DraggableItem;
}

interface MyCalendarPanesProps {
  opened: OpenedItem | null;
  operations: ReturnType<typeof useEventOperations>;
  /** Whether something is being read or written. */
  loading: boolean;
  onClose: () => void;
}

/** The pane of the open task, card or event. */
export function MyCalendarPanes({ opened, operations, loading, onClose }: MyCalendarPanesProps) {
  // Gives null for an item of another kind, so that the pane for this kind gets no record to show.
  const getId = (type: 'task' | 'card') => (opened?.item.type === type ? opened.item.entity.id : null);
  const task = useSyncQueryModelById('task', getId('task'));
  const card = useSyncQueryModelById('card', getId('card'));
  const event = opened?.item.type === 'external' ? opened.item : null;
  const editor = useLazyModule(editorModule, event !== null);
  const [isChatOpen, setIsChatOpen] = useState(true);
  const [lastOpened, setLastOpened] = useState(opened);
  // Setting state while rendering makes React render again before the children, so a card does not
  // first appear without its chat. Objects are compared by identity: opening the same card again
  // with `chatVisible` shows a chat that was closed. Without `chatVisible`, the last choice stays.
  if (opened !== lastOpened) {
    setLastOpened(opened);
    if (opened?.chatVisible) setIsChatOpen(true);
  }
  // The status is written first, because the check below reads the result of that write.
  const changeStatus = useChangeTaskStatus((id, status, client) => {
    updateTaskStatus(id, status)(client);
    // Unchecking a completed occurrence deletes its copy, and moves the repeating task back.
    if (client.read().task.get(id)?.deleted) onClose();
  });
  return (
    <>
      <OpenedTaskModal task={task} onTaskStatusChange={changeStatus} onClose={onClose} />
      <OpenedCardModal
        card={card}
        analyticsSource="my_calendar"
        selectedTaskActivityId={isChatOpen}
        toggleCardActivityDrawer={() => setIsChatOpen(!isChatOpen)}
        deselectCard={onClose}
      />
      {editor && (
        <editor.EventEditor item={event} operations={operations} isRefreshing={loading} onClose={onClose} />
      )}
    </>
  );
}
