/*
 * Shows the card date picker in a frameless dialog with a visually hidden heading. The owner
 * controls `isVisible`, and closing passes through a local handler that shuts down the picker
 * first and then notifies the owner.
 */
import { type RefObject, useRef } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { BackdropCardModal } from '../../kit/modals/BackdropCardModal';
import { useBackdropModalHeaderId } from '../../kit/modals/BackdropModalContext';
import { CardDueDate, type CardDueDateHandle, type CardDueDateProps } from './CardDueDate';

interface CardDueDateModalProps extends Omit<CardDueDateProps, 'ref'> {
  isVisible: boolean;
  fromRef?: RefObject<Element | null> | undefined;
  onClose: () => void;
}

/** The card date picker in a dialog. */
export function CardDueDateModal({ isVisible, fromRef, onClose, ...pickerProps }: CardDueDateModalProps) {
  const picker = useRef<CardDueDateHandle>(null);
  const close = () => {
    picker.current?.destroy();
    onClose();
  };
  return (
    <BackdropCardModal frameLess isVisible={isVisible} fromRef={fromRef} onClose={close}>
      <Heading />
      <CardDueDate {...pickerProps} ref={picker} />
    </BackdropCardModal>
  );
}

/**
 * A component of its own, so that the header ID hook runs below BackdropCardModal and not in the
 * component that renders it.
 */
function Heading() {
  const { formatMessage } = useI18n();
  return (
    <h2 id={useBackdropModalHeaderId()} className="u-visually-hidden">
      {formatMessage('_.tasks.dueDate')}
    </h2>
  );
}
