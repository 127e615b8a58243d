/*
 * Carries out the change that a drop has produced. Cards go to the rescheduling hook, single tasks
 * are written at once, and events are handed to the writer that the caller passes in. A repeating
 * task waits in `pending` until the user has answered. Meanwhile `droppedItemsState` holds a
 * changed copy, so that the item is shown where it was dropped; it is emptied when the question
 * ends, when the cards are settled and on unmount.
 */
import { useSetAtom } from 'jotai';
import { type ReactNode, useState } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import type { TaskRecord } from '../../../../model/records/TaskRecord';
import type { SyncStoreSnapshot } from '../../../../model/store/SyncStoreSnapshot';
import type { RecurrentEventPendingUpdate } from '../../../data/calendar/events/useCalendarExternalEventOperations';
import { droppedItemsState } from '../../../data/calendar/myCalendar/localItems';
import type { EventUpdatePayload } from '../../../data/calendar/records/EventFormPayload';
import type { ExternalCalendarItem } from '../../../data/calendar/records/MyCalendarEvent';
import { updateCards } from '../../../data/cards/cardUpdates';
import { useRescheduleCards } from '../../../data/cards/useRescheduleCards';
import { useSyncContext } from '../../../data/store/SyncContext';
import { useStoreWriter } from '../../../data/store/useStoreWriter';
import {
  changeRecurringTaskDueDate,
  type ReccurrentTaskDueDateChangeType,
} from '../../../data/tasks/recurringTaskMove';
import { updateTask } from '../../../data/tasks/updateTask';
import { useSyncUpdateTasks } from '../../../data/tasks/useSyncUpdateTasks';
import type { RecordEdit } from '../../../data/updates/RecordEdit';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { useUnmount } from '../../../kit/hooks/useUnmount';
import { useLeaveAfterAnswer } from '../../../kit/modals/useLeaveAfterAnswer';
import { briefErrorNotification } from '../../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';
import { RecurrentTaskDueDateChangeConfirmModal } from '../../../widgets/recurringMove/RecurrentTaskDueDateChangeConfirmModal';
import { createOneTimeReminder } from '../../../widgets/reminders/changeReminder';
import type { DropChange } from './calendarDrop';

interface EventWriter {
  updateSingleEvent: (item: ExternalCalendarItem, payload: EventUpdatePayload) => Promise<void>;
  moveRecurrentEvent: (pending: RecurrentEventPendingUpdate) => void;
}

/**
 * The record is the one from the time of the drop. It serves for the preview, while the writes use
 * only its id.
 */
interface TaskMove {
  readonly task: TaskRecord;
  readonly dueDate: number;
}

/** Moves a repeating task. The task is read again, because it may have changed while the question was open. */
function moveRecurringTask(
  { task: tasks, clientSyncCounter }: SyncStoreSnapshot,
  { task: { id }, dueDate, changeType }: TaskMove & { changeType: ReccurrentTaskDueDateChangeType },
) {
  const task = tasks.get(id);
  // The task may be gone by the time the user answers, and then there is nothing to move.
  if (!task) return undefined;
  // Taken at the answer rather than at the drop, since the question can stay open for a long time.
  const now = Date.now();
  return { task: [changeRecurringTaskDueDate({ task, dueDate, changeType, now, clientSyncCounter })] };
}

/**
 * Returns a function that writes the result of a drop, and the question that it may have to ask first. The question waits
 * while `isMoving` is set, and is then about the last drop.
 */
export function useApplyDrop(
  events: EventWriter,
  isMoving: boolean,
): {
  applyDrop: (change: DropChange | null) => void;
  question: ReactNode;
} {
  const toasts = useMiniToastNotifications();
  const rescheduleCards = useRescheduleCards();
  const updateTasks = useSyncUpdateTasks();
  const moveRecurring = useStoreWriter(moveRecurringTask);
  const [pending, setPending] = useState<TaskMove | null>(null);
  useLeaveAfterAnswer(pending !== null);
  const { read } = useSyncContext();
  const showDropped = useSetAtom(droppedItemsState);
  // The atom lives outside this component, so a preview that is still set would outlast it.
  useUnmount(() => showDropped({}));

  const moveCards = async (edits: readonly RecordEdit<'card'>[]) => {
    const { card: cards, clientSyncCounter } = read();
    // Only a card that loses its date may need a question.
    if (edits.some(({ key, value }) => key === 'dueDate' && !value)) {
      // These copies are only shown. The write itself is left to `rescheduleCards`.
      showDropped({ card: [...updateCards({ cards, updates: edits, clientSyncCounter }).cards.values()] });
    }
    // Clears the preview whether the rescheduling succeeds or rejects. If no preview was set, this
    // changes nothing.
    await rescheduleCards(edits).finally(() => showDropped({}));
  };

  const askAboutTask = (move: TaskMove) => {
    const { task, dueDate } = move;
    // A counter of 0 is enough, because this copy is only displayed. `moveRecurringTask` builds
    // the one that is stored, with the counter of the store.
    showDropped({
      task: [updateTask({ model: task, key: 'dueDate', value: dueDate, clientSyncCounter: 0 })],
    });
    setPending(move);
  };
  const endQuestion = () => {
    showDropped({});
    setPending(null);
  };

  const moveTask = ({ task: { id }, dueDate }: TaskMove) => {
    // Must return before a reminder is created, which would otherwise be set for the time 0.
    if (dueDate === 0) return updateTasks([{ id, key: 'dueDate', value: 0 }]);
    const { alert, repeatingMethod } = createOneTimeReminder(dueDate);
    // The reminder is made for the new due date, so the three fields change in one call and can't
    // get out of step.
    updateTasks([
      { id, key: 'dueDate', value: dueDate },
      { id, key: 'repeatingMethod', value: repeatingMethod },
      { id, key: 'alert', value: alert },
    ]);
  };

  // Null matches no case, so a drop that changes nothing ends here without effect.
  const applyDrop = useStableCallback((change: DropChange | null) => {
    switch (change?.type) {
      case 'cards':
        return void moveCards(change.edits);
      case 'refused':
        return toasts.set(briefErrorNotification(<FormattedMessage id="_.calendar.error.taskInThePast" />));
      case 'task':
        return change.isRecurring ? askAboutTask(change) : moveTask(change);
      case 'event':
        // Options are present only for an event that repeats. The whole change is passed on,
        // because it already contains the item, the payload and the scopes to choose from.
        if (change.options.length > 0) return events.moveRecurrentEvent(change);
        return void events.updateSingleEvent(change.item, change.payload);
    }
  });

  // Dropping a repeating task on the sidebar gives a due date of 0, and the question is then about
  // ending the series.
  return {
    applyDrop,
    question: (
      <RecurrentTaskDueDateChangeConfirmModal
        isVisible={pending !== null && !isMoving}
        isEndingSeries={pending?.dueDate === 0}
        onCancel={endQuestion}
        onSubmit={(changeType) => {
          // Closing first is fine, because `pending` here is still the value of this render. It is
          // null only if no question was open.
          endQuestion();
          if (pending) moveRecurring({ ...pending, changeType });
        }}
      />
    ),
  };
}
