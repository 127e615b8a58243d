import type { Ref } from 'react';
import { PaneButton } from './PaneButton';

interface TaskCategoryPickerButtonProps {
  ref?: Ref<HTMLButtonElement> | undefined;
  disabled?: boolean | undefined;
  taskCategoryName: string;
  onClick?: (() => void) | undefined;
}

/** Shows the name of a list and opens the choice of another one. */
export function TaskCategoryPickerButton({
  ref,
  disabled,
  taskCategoryName,
  onClick,
}: TaskCategoryPickerButtonProps) {
  return (
    <PaneButton ref={ref} theme="select" disabled={disabled} onClick={() => onClick?.()}>
      <span data-private="lipsum" dir="auto">
        {taskCategoryName}
      </span>
    </PaneButton>
  );
}
