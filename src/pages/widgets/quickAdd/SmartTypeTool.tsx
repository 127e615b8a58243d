import type { ComponentProps, ReactNode } from 'react';
import { getButtonLook } from '../../kit/buttons/buttonLook';
import { classNames } from '../../kit/utils/classNames';
import { preventDefault } from '../../kit/utils/preventDefault';
import './SmartTypeTool.css';

/** What the tools for list and labels have in common. */
export interface PickerToolProps {
  /** Instead of the tool's own dialog. */
  onClick?: (() => void) | undefined;
  /** What `onClick` opens is open. */
  isExpanded: boolean;
  onReturnFocus: () => void;
}

interface SmartTypeToolProps
  extends Pick<ComponentProps<'button'>, 'ref' | 'onClick' | 'aria-expanded' | 'title'> {
  icon: ReactNode;
  /** Says what it is for; shown while nothing is chosen. */
  label: string;
  /** What is chosen. */
  value?: string | null | undefined;
  accessory?: ReactNode;
}

/** A button below the quick-add field. A click leaves the caret in the text. */
export function SmartTypeTool({ icon, label, value, accessory, ...buttonProps }: SmartTypeToolProps) {
  return (
    <button
      {...buttonProps}
      type="button"
      className={classNames(
        getButtonLook(value ? 'soft' : 'plain'),
        'SmartTypeTool',
        !value && 'SmartTypeTool--isEmpty',
      )}
      aria-label={value ? `${label}: ${value}` : label}
      onMouseDown={preventDefault}
    >
      {icon}
      <span className="SmartTypeTool__text u-cut" dir="auto" data-private="lipsum">
        {value || label}
      </span>
      {accessory}
    </button>
  );
}
