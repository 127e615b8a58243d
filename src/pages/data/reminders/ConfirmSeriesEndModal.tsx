import { FormattedMessage } from '../../../i18n/FormattedMessage';
import type { MessageId } from '../../../i18n/MessageId';
import { ConfirmModal } from '../../kit/modals/ConfirmModal';
import type { ModalProps } from '../../kit/modals/openModal';

/** What the user did that ends a series. "someday" and "noDueDate" both remove the due date. */
export type SeriesEndCause = 'someday' | 'noDueDate' | 'oneTimeReminder';

const EDIT_TITLE = 'RecurrentTaskDueDateChangeConfirmModal.title';

const MESSAGES: Record<SeriesEndCause, readonly [title: MessageId, text: MessageId]> = {
  someday: ['TaskBatchToolbar.endSeries.title', 'TaskBatchToolbar.endSeries.text'],
  noDueDate: [EDIT_TITLE, 'ConfirmSeriesEndModal.text'],
  oneTimeReminder: [EDIT_TITLE, 'ConfirmSeriesEndModal.oneTimeReminder'],
};

interface ConfirmSeriesEndModalProps extends ModalProps<boolean> {
  cause: SeriesEndCause;
}

/** Asks for confirmation before tasks or cards stop repeating. Use `confirmSeriesEnd` to open it. */
export function ConfirmSeriesEndModal({ cause, isVisible, onClose }: ConfirmSeriesEndModalProps) {
  const [title, text] = MESSAGES[cause];
  return (
    <ConfirmModal
      isVisible={isVisible}
      headerElement={<FormattedMessage id={title} />}
      mainElement={<FormattedMessage id={text} />}
      declineElement={<FormattedMessage id="_.buttons.cancel" />}
      acceptElement={<FormattedMessage id="RecurrentTaskDueDateChangeConfirmModal.buttons.okay" />}
      onDecline={() => onClose(false)}
      onAccept={() => onClose(true)}
    />
  );
}
