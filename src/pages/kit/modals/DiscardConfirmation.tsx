import { type Ref, useImperativeHandle, useRef, useState } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { ConfirmModal } from './ConfirmModal';
import { useLeaveGuard } from './useLeaveGuard';

export interface ClosableFormHandle {
  /** Called before the surrounding dialog closes. Prevents the event's default to keep the dialog open. */
  onClose: (event: Event) => void;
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
  useImperativeHandle(
    ref,
    () => ({
      onClose(event) {
        if (!isModified) return;
        event.preventDefault();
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
    takeWaitingLeave();
  };
  const discard = () => {
    setIsVisible(false);
    // The dialog counts as open until it has rendered again.
    isDiscarding.current = true;
    onClose();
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

/** Closes a dialog unless its form refuses. */
export function closeUnlessRefused(form: ClosableFormHandle | null, onClose: () => void): void {
  const event = new Event('close', { bubbles: true, cancelable: true });
  form?.onClose(event);
  if (!event.defaultPrevented) onClose();
}
