import { useState } from 'react';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import { useSyncQueryModelById } from '../../data/store/useSyncQueryModelById';
import { updateTaskStatus } from '../../data/tasks/updateTaskStatus';
import type { DraggableItem, OpenItemOptions } from '../../widgets/calendarGrid/items/CalendarItemActions';
import { OpenedCardModal } from '../../widgets/cardPane/OpenedCardModal';
import { useChangeTaskStatus } from '../../widgets/subTasks/useChangeTaskStatus';
import { OpenedTaskModal } from '../../widgets/taskPane/OpenedTaskModal';

export interface OpenedItem extends OpenItemOptions {
  readonly item: DraggableItem;
}

interface MyCalendarPanesProps {
  opened: OpenedItem | null;
  onClose: () => void;
}

/** The pane of the open task or card. */
export function MyCalendarPanes({ opened, onClose }: MyCalendarPanesProps) {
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
    </>
  );
}
