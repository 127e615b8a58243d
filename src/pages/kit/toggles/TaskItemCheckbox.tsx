import { Check, RotateCcw } from 'lucide-react';
import { type MouseEvent, memo } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { classNames } from '../utils/classNames';
import './TaskItemCheckbox.css';

export const TASK_ITEM_CHECKBOX_TYPE_DEFAULT = 'default';
export const TASK_ITEM_CHECKBOX_TYPE_RESTORE = 'restore';

interface TaskItemCheckboxProps {
  checked: boolean;
  disabled?: boolean | undefined;
  /** Gets the new state. The row around does not see the click. */
  onClick?: ((checked: boolean) => void) | undefined;
  theme?: 'default' | 'action' | 'secondary' | undefined;
  tabIndex?: number | undefined;
  size?: 'default' | 'small' | 'big' | undefined;
  /** "restore" offers to take a done task back. */
  type?: typeof TASK_ITEM_CHECKBOX_TYPE_DEFAULT | typeof TASK_ITEM_CHECKBOX_TYPE_RESTORE | undefined;
}

/** The round box that completes a task or a card. */
export const TaskItemCheckbox = memo(function TaskItemCheckbox({
  checked,
  disabled = false,
  onClick,
  theme = 'default',
  tabIndex,
  size = 'default',
  type = TASK_ITEM_CHECKBOX_TYPE_DEFAULT,
}: TaskItemCheckboxProps) {
  const { formatMessage } = useI18n();
  const handleClick = (event: MouseEvent) => {
    if (disabled || !onClick) return;
    event.stopPropagation();
    onClick(!checked);
  };
  const Icon = type === TASK_ITEM_CHECKBOX_TYPE_RESTORE ? RotateCcw : Check;
  return (
    // biome-ignore lint/a11y/useSemanticElements: an input would not stand alone inside a row that is a button
    <button
      type="button"
      role="checkbox"
      aria-checked={checked}
      aria-label={formatMessage(checked ? 'TaskItemCheckbox.uncheck' : 'TaskItemCheckbox.check')}
      disabled={disabled}
      tabIndex={tabIndex}
      className={classNames(
        'TaskItemCheckbox',
        checked && 'TaskItemCheckbox--checked',
        disabled && 'TaskItemCheckbox--disabled',
        theme === 'action' && 'TaskItemCheckbox--themeAction',
        theme === 'secondary' && 'TaskItemCheckbox--themeSecondary',
        onClick && 'TaskItemCheckbox--hoverable',
        size === 'small' && 'TaskItemCheckbox--sizeSmall',
        size === 'big' && 'TaskItemCheckbox--sizeBig',
      )}
      onClick={handleClick}
      // Else the next press of the space bar would take back what the pointer did.
      onMouseUp={(event) => !checked && event.currentTarget.blur()}
    >
      <span
        className={classNames(
          'TaskItemCheckbox__checkboxAsset',
          checked && 'TaskItemCheckbox__checkboxAsset--checked',
        )}
      >
        <Icon />
      </span>
    </button>
  );
});
