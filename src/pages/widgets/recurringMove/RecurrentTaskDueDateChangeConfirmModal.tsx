import { type FormEvent, memo, useState } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { ReccurrentTaskDueDateChangeType } from '../../data/tasks/recurringTaskMove';
import { ConfirmDialogButton } from '../../kit/buttons/ConfirmDialogButton';
import { BackdropCardModal } from '../../kit/modals/BackdropCardModal';
import { useBackdropModalHeaderId } from '../../kit/modals/BackdropModalContext';
import { RadioButton } from '../../kit/toggles/RadioButton';
import './RecurrentTaskDueDateChangeConfirmModal.css';

const CHOICES = [
  ['ONLY_THIS', 'RecurrentTaskDueDateChangeConfirmModal.option.ONLY_THIS'],
  ['ALL_RECURRENCES', 'RecurrentTaskDueDateChangeConfirmModal.option.ALL_RECURRENCES'],
] as const;

type Choice = keyof typeof ReccurrentTaskDueDateChangeType;

interface RecurrentTaskDueDateChangeConfirmModalProps {
  isVisible: boolean;
  /** Whether the task loses its due date. That ends the series, so there is nothing to choose. */
  isEndingSeries: boolean;
  onCancel: () => void;
  onSubmit: (changeType: ReccurrentTaskDueDateChangeType) => void;
}

/** Asks whether a new due date also applies to the later occurrences of a recurring task. */
export const RecurrentTaskDueDateChangeConfirmModal = memo(function RecurrentTaskDueDateChangeConfirmModal({
  isVisible,
  isEndingSeries,
  onCancel,
  onSubmit,
}: RecurrentTaskDueDateChangeConfirmModalProps) {
  const [choice, setChoice] = useState<Choice>('ONLY_THIS');
  if (!isVisible && choice !== 'ONLY_THIS') setChoice('ONLY_THIS');
  // Keep the content unchanged while the dialog is closing.
  const [isEndShown, setIsEndShown] = useState(isEndingSeries);
  if (isVisible && isEndShown !== isEndingSeries) setIsEndShown(isEndingSeries);
  const submit = (event: FormEvent) => {
    event.preventDefault();
    if (isVisible) onSubmit(ReccurrentTaskDueDateChangeType[choice]);
  };
  return (
    <BackdropCardModal isVisible={isVisible} onClose={onCancel}>
      <form className="RecurrentTaskDueDateChangeConfirmModal" onSubmit={submit}>
        <Title />
        {isEndShown ? (
          <p className="RecurrentTaskDueDateChangeConfirmModal__text">
            <FormattedMessage id="RecurrentTaskDueDateChangeConfirmModal.endsSeries" />
          </p>
        ) : (
          CHOICES.map(([value, text]) => (
            // biome-ignore lint/a11y/noLabelWithoutControl: RadioButton renders the input.
            <label key={value} className="RecurrentTaskDueDateChangeConfirmModal__bar">
              <RadioButton<Choice> value={value} selectedValue={choice} onChange={setChoice} />
              <FormattedMessage id={text} />
            </label>
          ))
        )}
        <div className="RecurrentTaskDueDateChangeConfirmModal__buttons">
          <ConfirmDialogButton onClick={onCancel}>
            <FormattedMessage id="_.buttons.cancel" />
          </ConfirmDialogButton>
          {/* With a choice, the first radio button has the focus. The arrow keys change it, and Enter submits the form. */}
          <ConfirmDialogButton autoFocus={isEndShown} type="submit" theme="primary">
            <FormattedMessage id="RecurrentTaskDueDateChangeConfirmModal.buttons.okay" />
          </ConfirmDialogButton>
        </div>
      </form>
    </BackdropCardModal>
  );
});

function Title() {
  return (
    <h2 id={useBackdropModalHeaderId()} className="RecurrentTaskDueDateChangeConfirmModal__title">
      <FormattedMessage id="RecurrentTaskDueDateChangeConfirmModal.title" />
    </h2>
  );
}
