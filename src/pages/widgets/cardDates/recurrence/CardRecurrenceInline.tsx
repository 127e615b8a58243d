/*
 * Renders a button with the current rule as its text and holds the open state of the editor dialog
 * that a click on it shows. The remaining props go to the editor unchanged, while its results pass
 * through a check on the open state before they reach the parent. No copy of the rule is kept
 * here, so the button's text follows the props the parent passes in.
 */
import { Repeat } from 'lucide-react';
import { useRef, useState } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { BackdropModal } from '../../../kit/modals/BackdropModal';
import { CardDueDateButton } from '../CardDueDateRow';
import { CardRecurrenceModal, type CardRecurrenceModalProps } from './CardRecurrenceModal';
import { CardRecurrenceText } from './CardRecurrenceText';

/** A button that shows a card's repeat rule and opens its editor. */
export function CardRecurrenceInline({
  onChange,
  ...editorProps
}: Omit<CardRecurrenceModalProps, 'onClose'>) {
  const { dueDate, recurrence } = editorProps;
  const button = useRef<HTMLButtonElement>(null);
  const [isOpen, setIsOpen] = useState(false);
  const close = () => setIsOpen(false);
  // The editor reports after a request, by which time the card may have changed or the dialog been closed.
  const report = useStableCallback<Parameters<typeof onChange>, void>((result) => {
    // A result that comes in after closing is dropped. The editor calls onChange before onClose,
    // so an ordinary save still finds isOpen true.
    if (isOpen) onChange(result);
  });

  return (
    <>
      <CardDueDateButton
        ref={button}
        icon={<Repeat aria-hidden />}
        aria-haspopup="dialog"
        onClick={() => setIsOpen(true)}
      >
        {dueDate && recurrence ? (
          <CardRecurrenceText dueDate={dueDate} recurrence={recurrence} />
        ) : (
          <FormattedMessage id="_.reminders.recurring" />
        )}
      </CardDueDateButton>
      <BackdropModal
        isVisible={isOpen}
        fromRef={button}
        preventPointerDown
        preventBackdropClickPropagation
        onClose={close}
      >
        <CardRecurrenceModal {...editorProps} onChange={report} onClose={close} />
      </BackdropModal>
    </>
  );
}
