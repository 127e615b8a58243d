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
  onCancel: () => void;
  onSubmit: (changeType: ReccurrentTaskDueDateChangeType) => void;
}

/** Asks whether a new due date also applies to the later occurrences of a recurring task. */
export const RecurrentTaskDueDateChangeConfirmModal = memo(function RecurrentTaskDueDateChangeConfirmModal({
  isVisible,
  onCancel,
  onSubmit,
}: RecurrentTaskDueDateChangeConfirmModalProps) {
  const [choice, setChoice] = useState<Choice>('ONLY_THIS');
  if (!isVisible && choice !== 'ONLY_THIS') setChoice('ONLY_THIS');
  const submit = (event: FormEvent) => {
    event.preventDefault();
    if (isVisible) onSubmit(ReccurrentTaskDueDateChangeType[choice]);
  };
  return (
    <BackdropCardModal isVisible={isVisible} onClose={onCancel}>
      <form className="RecurrentTaskDueDateChangeConfirmModal" onSubmit={submit}>
        <Title />
        {CHOICES.map(([value, text]) => (
          // biome-ignore lint/a11y/noLabelWithoutControl: RadioButton renders the input.
          <label key={value} className="RecurrentTaskDueDateChangeConfirmModal__bar">
            <RadioButton<Choice> value={value} selectedValue={choice} onChange={setChoice} />
            <FormattedMessage id={text} />
          </label>
        ))}
        <div className="RecurrentTaskDueDateChangeConfirmModal__buttons">
          <ConfirmDialogButton onClick={onCancel}>
            <FormattedMessage id="_.buttons.cancel" />
          </ConfirmDialogButton>
          <ConfirmDialogButton autoFocus type="submit" theme="primary">
            <FormattedMessage id="RecurrentTaskDueDateChangeConfirmModal.buttons.okay" />
          </ConfirmDialogButton>
        </div>
      </form>
    </BackdropCardModal>
  );
});

function Title() {
  return (
    <h4 id={useBackdropModalHeaderId()} className="RecurrentTaskDueDateChangeConfirmModal__title">
      <FormattedMessage id="RecurrentTaskDueDateChangeConfirmModal.title" />
    </h4>
  );
}
