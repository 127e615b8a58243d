import { type ReactNode, useRef, useState } from 'react';
import {
  type RecurrentEventPendingDelete,
  type RecurrentEventPendingUpdate,
  type SendUpdatesDecision,
  useCalendarExternalEventOperations,
} from '../../../data/calendar/events/useCalendarExternalEventOperations';
import type { CalendarEventRecord } from '../../../data/calendar/records/CalendarEventRecord';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { useUnmount } from '../../../kit/hooks/useUnmount';
import { RecurrenceOptionsModal } from './RecurrenceOptionsModal';
import { SendUpdatesModal } from './SendUpdatesModal';

interface EventOperationsOptions {
  readonly openEvent: CalendarEventRecord | null;
  readonly onClose: () => void;
}

/**
 * Returns the operations of a calendar screen, and the dialogs in which they ask the user about series and
 * e-mails. `onClose` closes the open event.
 */
export function useEventOperations({ openEvent, onClose }: EventOperationsOptions) {
  const [pendingUpdate, setPendingUpdate] = useState<RecurrentEventPendingUpdate | null>(null);
  const [pendingDelete, setPendingDelete] = useState<RecurrentEventPendingDelete | null>(null);
  const { getSendUpdatesDecision, dialog } = useSendUpdatesQuestion();
  const operations = useCalendarExternalEventOperations({
    setRecurrentEventPendingUpdate: setPendingUpdate,
    setRecurrentEventPendingDelete: setPendingDelete,
    getSendUpdatesDecision,
    isOpen: useStableCallback(
      ({ calendarId, id }: CalendarEventRecord) =>
        openEvent?.calendarId === calendarId && openEvent.id === id,
    ),
    onClose,
  });
  useUnmount(() => pendingUpdate?.shown?.undo());
  const dialogs = (
    <>
      <RecurrenceOptionsModal
        mode="update"
        isVisible={pendingUpdate !== null}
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

function useSendUpdatesQuestion(): {
  getSendUpdatesDecision: () => Promise<SendUpdatesDecision>;
  dialog: ReactNode;
} {
  const resolve = useRef<(decision: SendUpdatesDecision) => void>(undefined);
  const [isAsking, setIsAsking] = useState(false);
  const answer = (decision: SendUpdatesDecision) => {
    setIsAsking(false);
    resolve.current?.(decision);
  };
  const getSendUpdatesDecision = useStableCallback(() => {
    // Only one question is open at a time.
    resolve.current?.('cancel');
    setIsAsking(true);
    return new Promise<SendUpdatesDecision>((settle) => {
      resolve.current = settle;
    });
  });
  return {
    getSendUpdatesDecision,
    dialog: <SendUpdatesModal isVisible={isAsking} onSubmit={answer} onClose={() => answer('cancel')} />,
  };
}
