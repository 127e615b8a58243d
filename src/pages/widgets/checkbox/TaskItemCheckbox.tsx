import { RotateCcw } from 'lucide-react';
import { type MouseEvent, memo } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { LightIcon } from '../../kit/icons/LightIcon';
import { classNames } from '../../kit/utils/classNames';
import { ignoreDoubleClick } from '../../kit/utils/ignoreDoubleClick';
import './TaskItemCheckbox.css';

export const TASK_ITEM_CHECKBOX_TYPE_DEFAULT = 'default';
export const TASK_ITEM_CHECKBOX_TYPE_RESTORE = 'restore';

interface TaskItemCheckboxProps {
  checked: boolean;
  /** Replaces the default name, "check" or "uncheck". */
  'aria-label'?: string | undefined;
  disabled?: boolean | undefined;
  /** Whether a click on the disabled checkbox selects its row, so that it mustn't look dead. */
  selectsRow?: boolean | undefined;
  /** Called with the new state. The click does not propagate to the surrounding row. */
  onClick?: ((checked: boolean) => void) | undefined;
  theme?: 'default' | 'action' | 'secondary' | undefined;
  tabIndex?: number | undefined;
  /** "mini" fits into a coloured bar, whose text colour it takes. */
  size?: 'default' | 'small' | 'big' | 'mini' | undefined;
  /** "restore" shows an undo icon, for restoring a completed task. */
  type?: typeof TASK_ITEM_CHECKBOX_TYPE_DEFAULT | typeof TASK_ITEM_CHECKBOX_TYPE_RESTORE | undefined;
}

/**
 * Moves the focus from a clicked checkbox, where the Space key would undo the click, to the main button of its list
 * item, so that the arrow keys continue from there.
 */
function leave(checkbox: HTMLElement): void {
  // The mouse button can have been pressed elsewhere, such as at the start of a text selection.
  if (document.activeElement !== checkbox) return;
  checkbox.blur();
  checkbox.closest('li')?.querySelector<HTMLElement>('[data-row-focus]')?.focus({ preventScroll: true });
}

/** The round checkbox that completes a task or a card. */
export const TaskItemCheckbox = memo(function TaskItemCheckbox({
  checked,
  'aria-label': label,
  disabled = false,
  selectsRow = false,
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
    // A checked repeating task stays in place with its next date, which a double click would also complete.
    ignoreDoubleClick();
    onClick(!checked);
  };
  const isRestore = type === TASK_ITEM_CHECKBOX_TYPE_RESTORE;
  return (
    // biome-ignore lint/a11y/useSemanticElements: an input can't be nested in a clickable row
    <button
      type="button"
      role="checkbox"
      aria-checked={checked}
      aria-label={label ?? formatMessage(checked ? 'TaskItemCheckbox.uncheck' : 'TaskItemCheckbox.check')}
      disabled={disabled}
      tabIndex={tabIndex}
      className={classNames(
        'TaskItemCheckbox',
        checked && 'TaskItemCheckbox--checked',
        disabled && !selectsRow && 'TaskItemCheckbox--isReadOnly',
        theme === 'action' && 'TaskItemCheckbox--themeAction',
        theme === 'secondary' && 'TaskItemCheckbox--themeSecondary',
        onClick && 'TaskItemCheckbox--hoverable',
        isRestore && 'TaskItemCheckbox--typeRestore',
        size === 'small' && 'TaskItemCheckbox--sizeSmall',
        size === 'big' && 'TaskItemCheckbox--sizeBig',
        size === 'mini' && 'TaskItemCheckbox--sizeMini',
      )}
      onClick={handleClick}
      onKeyDown={(event) => event.key === 'Enter' && event.repeat && event.preventDefault()}
      onMouseUp={({ currentTarget }) => !checked && leave(currentTarget)}
    >
      <span
        className={classNames(
          'TaskItemCheckbox__checkboxAsset',
          checked && 'TaskItemCheckbox__checkboxAsset--checked',
        )}
      >
        {isRestore ? <RotateCcw /> : <LightIcon name="check" />}
      </span>
    </button>
  );
});
