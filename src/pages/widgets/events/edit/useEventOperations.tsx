import { type ReactNode, useRef, useState } from 'react';
import { getMoveScopes } from '../../../data/calendar/events/getMoveScopes';
import {
  type RecurrentEventPendingDelete,
  type RecurrentEventPendingUpdate,
  type SendUpdatesDecision,
  useCalendarExternalEventOperations,
} from '../../../data/calendar/events/useCalendarExternalEventOperations';
import type { CalendarEventRecord } from '../../../data/calendar/records/CalendarEventRecord';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { useUnmount } from '../../../kit/hooks/useUnmount';
import { useLeaveAfterAnswer } from '../../../kit/modals/useLeaveAfterAnswer';
import { RecurrenceOptionsModal } from './RecurrenceOptionsModal';
import { SendUpdatesModal } from './SendUpdatesModal';

interface EventOperationsOptions {
  readonly openEvent: CalendarEventRecord | null;
  readonly onClose: () => void;
  /** While this is set, a question waits, and a further move of the same event replaces the one that it is about. */
  readonly isMoving?: boolean;
}

/**
 * Returns the operations of a calendar screen, and the dialogs in which they ask the user about series and
 * e-mails. `onClose` closes the open event.
 */
export function useEventOperations({ openEvent, onClose, isMoving = false }: EventOperationsOptions) {
  const [pendingUpdate, setPendingUpdate] = useState<RecurrentEventPendingUpdate | null>(null);
  const [pendingDelete, setPendingDelete] = useState<RecurrentEventPendingDelete | null>(null);
  const { isAsking, getSendUpdatesDecision, dialog } = useSendUpdatesQuestion(!isMoving);
  const operations = useCalendarExternalEventOperations({
    setRecurrentEventPendingUpdate: useStableCallback((next: RecurrentEventPendingUpdate) => {
      pendingUpdate?.shown?.undo();
      const isSame = pendingUpdate?.item.entity.id === next.item.entity.id;
      setPendingUpdate(isSame ? continueMove(pendingUpdate, next) : next);
    }),
    setRecurrentEventPendingDelete: setPendingDelete,
    getSendUpdatesDecision,
    isOpen: useStableCallback(
      ({ calendarId, id }: CalendarEventRecord) =>
        openEvent?.calendarId === calendarId && openEvent.id === id,
    ),
    onClose,
  });
  useUnmount(() => pendingUpdate?.shown?.undo());
  useLeaveAfterAnswer(isAsking || pendingUpdate !== null);
  const dialogs = (
    <>
      <RecurrenceOptionsModal
        mode="update"
        isVisible={pendingUpdate !== null && !isMoving}
        options={pendingUpdate?.options ?? []}
        onClose={() => {
          pendingUpdate?.shown?.undo();
          setPendingUpdate(null);
        }}
        onConfirm={(scope) => {
          setPendingUpdate(null);
          if (pendingUpdate) void operations.updateRecurrentEvent(pendingUpdate, scope);
        }}
      />
      <RecurrenceOptionsModal
        mode="delete"
        isVisible={pendingDelete !== null}
        options={pendingDelete?.options ?? []}
        onClose={() => setPendingDelete(null)}
        onConfirm={(scope) => {
          setPendingDelete(null);
          if (pendingDelete) void operations.deleteRecurringEvent(pendingDelete.item, scope);
        }}
      />
      {dialog}
    </>
  );
  return { ...operations, getSendUpdatesDecision, dialogs };
}

/** Returns the move from where the event was before the first step to where it is after the last one. */
function continueMove(
  { item }: RecurrentEventPendingUpdate,
  next: RecurrentEventPendingUpdate,
): RecurrentEventPendingUpdate {
  return { ...next, item, options: getMoveScopes(item.startDateTime, next.payload.startDateTime) };
}

function useSendUpdatesQuestion(canAsk: boolean): {
  isAsking: boolean;
  getSendUpdatesDecision: () => Promise<SendUpdatesDecision>;
  dialog: ReactNode;
} {
  const resolve = useRef<(decision: SendUpdatesDecision) => void>(undefined);
  const [isAsking, setIsAsking] = useState(false);
  const answer = (decision: SendUpdatesDecision) => {
    setIsAsking(false);
    resolve.current?.(decision);
  };
  // Otherwise the calendar would go on showing a change that is never written.
  useUnmount(() => resolve.current?.('cancel'));
  const getSendUpdatesDecision = useStableCallback(() => {
    // Only one question is open at a time.
    resolve.current?.('cancel');
    setIsAsking(true);
    return new Promise<SendUpdatesDecision>((settle) => {
      resolve.current = settle;
    });
  });
  return {
    isAsking,
    getSendUpdatesDecision,
    dialog: (
      <SendUpdatesModal isVisible={isAsking && canAsk} onSubmit={answer} onClose={() => answer('cancel')} />
    ),
  };
}
