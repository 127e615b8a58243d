import { type Ref, useImperativeHandle, useRef, useState } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { ConfirmModal } from './ConfirmModal';
import { useLeaveGuard } from './useLeaveGuard';

export interface ClosableFormHandle {
  /**
   * Called before the surrounding dialog closes. Prevents the event's default to keep the dialog open, and calls `close`
   * if the user then discards the input.
   */
  onClose: (event: Event, close: () => void) => void;
}

interface DiscardConfirmationProps {
  ref?: Ref<ClosableFormHandle> | undefined;
  /** Whether the form holds something that closing would lose. */
  isModified: boolean;
  /** Closes the dialog without asking again. */
  onClose: () => void;
}

/** Asks before a dialog that contains unsaved input is closed, or removed by a navigation. */
export function DiscardConfirmation({ ref, isModified, onClose }: DiscardConfirmationProps) {
  const [isVisible, setIsVisible] = useState(false);
  /** What the user has asked for, unless it was a navigation. */
  const waitingClose = useRef<(() => void) | null>(null);
  useImperativeHandle(
    ref,
    () => ({
      onClose(event, close) {
        if (!isModified) return;
        event.preventDefault();
        waitingClose.current = close;
        setIsVisible(true);
      },
    }),
    [isModified],
  );

  const isDiscarding = useRef(false);
  const takeWaitingLeave = useLeaveGuard(() => {
    if (!isModified || isDiscarding.current) return false;
    setIsVisible(true);
    return true;
  });
  const cancel = () => {
    setIsVisible(false);
    waitingClose.current = null;
    takeWaitingLeave();
  };
  const discard = () => {
    setIsVisible(false);
    // The dialog counts as open until it has rendered again.
    isDiscarding.current = true;
    (waitingClose.current ?? onClose)();
    waitingClose.current = null;
    takeWaitingLeave()?.();
    isDiscarding.current = false;
  };
  return (
    <ConfirmModal
      isVisible={isVisible}
      headerElement={<FormattedMessage id="_.calendar.confirmDiscard.title" />}
      mainElement={<FormattedMessage id="_.calendar.confirmDiscard.content" />}
      declineElement={<FormattedMessage id="_.buttons.cancel" />}
      acceptElement={<FormattedMessage id="_.buttons.yes" />}
      onDecline={cancel}
      onAccept={discard}
    />
  );
}

/** Calls `close`, which closes a dialog, unless its form refuses: then only after the user has discarded the input. */
export function closeUnlessRefused(form: ClosableFormHandle | null, close: () => void): void {
  const event = new Event('close', { bubbles: true, cancelable: true });
  form?.onClose(event, close);
  if (!event.defaultPrevented) close();
}
