/*
 * Asks a question with three outcomes: send the e-mails, don't send them, or give up the change.
 * The two buttons answer through `onSubmit`, and closing the dialog in another way calls
 * `onClose`. It holds no state, so the owner hides it after either call.
 */
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { ConfirmDialogButton } from '../../../kit/buttons/ConfirmDialogButton';
import { BackdropCardModal } from '../../../kit/modals/BackdropCardModal';
import { CardModalContent } from '../../../kit/modals/CardModalContent';
import { CardModalContentHeader } from '../../../kit/modals/CardModalContentHeader';
import './SendUpdatesModal.css';

interface SendUpdatesModalProps {
  isVisible: boolean;
  /**
   * Here 'no' only refuses the e-mails. It must not be treated as giving up the change, which is
   * what `onClose` stands for.
   */
  onSubmit: (decision: 'yes' | 'no') => void;
  /** Called if the user gives up the change. */
  onClose: () => void;
}

/** Asks whether Google should send e-mails about a change to the guests of an event. */
export function SendUpdatesModal({ isVisible, onSubmit, onClose }: SendUpdatesModalProps) {
  // The button that sends has `autoFocus`, so pressing Enter right away answers 'yes'.
  return (
    <BackdropCardModal isVisible={isVisible} preventPointerDown onClose={onClose}>
      <CardModalContent>
        <div className="SendUpdatesModal">
          <CardModalContentHeader>
            <FormattedMessage id="SendUpdatesModal.title" />
          </CardModalContentHeader>
          <div className="SendUpdatesModal__buttons">
            <ConfirmDialogButton theme="light" onClick={() => onSubmit('no')}>
              <FormattedMessage id="_.buttons.dontSend" />
            </ConfirmDialogButton>
            <ConfirmDialogButton autoFocus theme="primary" onClick={() => onSubmit('yes')}>
              <FormattedMessage id="_.buttons.send" />
            </ConfirmDialogButton>
          </div>
        </div>
      </CardModalContent>
    </BackdropCardModal>
  );
}
