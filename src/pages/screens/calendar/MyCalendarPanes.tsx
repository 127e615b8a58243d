import { useEffect, useState } from 'react';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import type { ExternalCalendarItem } from '../../data/calendar/records/MyCalendarEvent';
import { useSyncQueryModelById } from '../../data/store/useSyncQueryModelById';
import { updateTaskStatus } from '../../data/tasks/updateTaskStatus';
import { LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import type { DraggableItem, OpenItemOptions } from '../../widgets/calendarGrid/items/CalendarItemActions';
import { OpenedCardModal } from '../../widgets/cardPane/OpenedCardModal';
import type { useEventOperations } from '../../widgets/events/edit/useEventOperations';
import { useChangeTaskStatus } from '../../widgets/subTasks/useChangeTaskStatus';
import { OpenedTaskModal } from '../../widgets/taskPane/OpenedTaskModal';

const eventModule = new LazyModule(() => import('./EventModal'));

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
  const getId = (type: 'task' | 'card') => (opened?.item.type === type ? opened.item.entity.id : null);
  const task = useSyncQueryModelById('task', getId('task'));
  const card = useSyncQueryModelById('card', getId('card'));
  const [isChatOpen, setIsChatOpen] = useState(true);
  const [lastOpened, setLastOpened] = useState(opened);
  if (opened !== lastOpened) {
    setLastOpened(opened);
    if (opened?.chatVisible) setIsChatOpen(true);
  }
  const changeStatus = useChangeTaskStatus((id, status, client) => {
    updateTaskStatus(id, status)(client);
    if (status === TaskStatus.DONE || status === TaskStatus.DELETED) onClose();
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
      <OpenedEvent
        item={opened?.item.type === 'external' ? opened.item : null}
        operations={operations}
        loading={loading}
        onClose={onClose}
      />
    </>
  );
}

interface OpenedEventProps extends Omit<MyCalendarPanesProps, 'opened'> {
  item: ExternalCalendarItem | null;
}

function OpenedEvent({ item, operations, loading, onClose }: OpenedEventProps) {
  const modal = useLazyModule(eventModule, item !== null);
  const { eventIsUpdating, editionConfig, setEditionConfig } = operations;
  const isClosing = editionConfig.shouldCloseAfterLoading;
  const close = useStableCallback(onClose);
  useEffect(() => {
    if (!isClosing || loading) return;
    setEditionConfig({ shouldCloseAfterLoading: false });
    close();
  }, [isClosing, loading, setEditionConfig, close]);
  return (
    modal && (
      <modal.EventModal
        item={item}
        operations={operations}
        loading={isClosing || eventIsUpdating}
        onClose={onClose}
      />
    )
  );
}
