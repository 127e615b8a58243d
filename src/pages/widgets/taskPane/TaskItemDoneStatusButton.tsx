/*
 * Draws the button that completes or reopens a task, and marks it once its state has differed from
 * the one it was mounted with.
 */
import { Check } from 'lucide-react';
import { useState } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { BareButton } from '../../kit/buttons/BareButton';
import { getButtonLook } from '../../kit/buttons/buttonLook';
import { classNames } from '../../kit/utils/classNames';
import { ignoreDoubleClick } from '../../kit/utils/ignoreDoubleClick';
import './TaskItemDoneStatusButton.css';

interface TaskItemDoneStatusButtonProps {
  isChecked: boolean;
  disabled?: boolean | undefined;
  onClick: () => void;
}

export function TaskItemDoneStatusButton({ isChecked, disabled, onClick }: TaskItemDoneStatusButtonProps) {
  // Without a setter, this keeps the value from the first render for as long as the button is
  // mounted.
  const [firstState] = useState(isChecked);
  const [hasChanged, setHasChanged] = useState(false);
  // Setting state during rendering makes React render again at once, and the first condition
  // prevents a loop. The flag is never reset: after unchecked, checked and unchecked again, it is
  // still true.
  if (!hasChanged && isChecked !== firstState) setHasChanged(true);
  const handleClick = () => {
    // A double click would undo itself.
    ignoreDoubleClick();
    onClick();
  };
  return (
    <BareButton
      className={classNames(
        getButtonLook('plain'),
        'TaskItemDoneStatusButton',
        isChecked && 'TaskItemDoneStatusButton--isChecked',
        hasChanged && 'TaskItemDoneStatusButton--hasChanged',
      )}
      disabled={disabled}
      onClick={handleClick}
    >
      <span className="TaskItemDoneStatusButton__badge">{isChecked && <Check aria-hidden />}</span>
      <span className="TaskItemDoneStatusButton__text">
        <FormattedMessage id={isChecked ? '_.buttons.completed' : '_.buttons.mark-as-checked'} />
      </span>
    </BareButton>
  );
}
