import type { ComponentProps, ReactNode } from 'react';
import { getButtonLook } from '../../kit/buttons/buttonLook';
import { classNames } from '../../kit/utils/classNames';
import { preventDefault } from '../../kit/utils/preventDefault';
import './SmartTypeTool.css';

/** How many tags or people a button shows. */
export const MAX_VISIBLE_ENTITIES = 3;

/** The props that the list and label buttons have in common. */
export interface PickerToolProps {
  /** When given, a click calls this instead of opening the button's own dialog. */
  onClick?: (() => void) | undefined;
  /** Whether the popover that `onClick` opens is currently open. */
  isExpanded: boolean;
  onReturnFocus: () => void;
}

interface SmartTypeToolProps
  extends Pick<ComponentProps<'button'>, 'ref' | 'onClick' | 'aria-expanded' | 'title' | 'disabled'> {
  icon: ReactNode;
  /** Names the button, and is its visible text while there is no value. */
  label: string;
  value?: string | null | undefined;
  /** Set if the icon already shows the value. */
  isValueHidden?: boolean | undefined;
  accessory?: ReactNode;
}

/** A button in the toolbar of a quick-add bar. Clicking it leaves the focus in the editor. */
export function SmartTypeTool({
  icon,
  label,
  value,
  isValueHidden = false,
  accessory,
  ...buttonProps
}: SmartTypeToolProps) {
  const name = value ? `${label}: ${value}` : label;
  const isIconOnly = !!value && isValueHidden;
  return (
    <button
      {...buttonProps}
      type="button"
      className={classNames(
        getButtonLook(value ? 'soft' : 'plain'),
        'SmartTypeTool',
        !value && 'SmartTypeTool--isEmpty',
      )}
      aria-label={isIconOnly ? undefined : name}
      onMouseDown={preventDefault}
    >
      {icon}
      {isIconOnly ? (
        <span className="u-visually-hidden">{name}</span>
      ) : (
        <span className="SmartTypeTool__text u-cut" dir="auto" data-private="lipsum">
          {value || label}
        </span>
      )}
      {accessory}
    </button>
  );
}
