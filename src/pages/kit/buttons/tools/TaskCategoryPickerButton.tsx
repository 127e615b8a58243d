import type { Ref } from 'react';
import { PaneButton } from './PaneButton';

interface TaskCategoryPickerButtonProps {
  ref?: Ref<HTMLButtonElement> | undefined;
  disabled?: boolean | undefined;
  taskCategoryName: string;
  onClick?: (() => void) | undefined;
}

/** A button that shows the name of a task list and opens the list picker. */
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
