/*
 * Renders a native button with an optional icon, a label and, for the "select" theme, a trailing
 * chevron. The button type is fixed, so a click never submits a surrounding form.
 */
import { ChevronDown } from 'lucide-react';
import type { MouseEventHandler, ReactNode, Ref } from 'react';
import { classNames } from '../../utils/classNames';
import { getButtonLook } from '../buttonLook';
import './PaneButton.css';

export interface PaneButtonProps {
  ref?: Ref<HTMLButtonElement> | undefined;
  children?: ReactNode;
  disabled?: boolean | undefined;
  icon?: ReactNode;
  /** "select" adds a chevron, for a button that opens a list of options. */
  theme?: 'default' | 'select' | undefined;
  /**
   * Receives the click event, unlike the handler of TaskCategoryPickerButton, which wraps its own
   * callback to drop it.
   */
  onClick?: MouseEventHandler<HTMLButtonElement> | undefined;
}

/** A wide button for the edit panes. */
export function PaneButton({
  ref,
  children,
  disabled = false,
  icon,
  theme = 'default',
  onClick,
}: PaneButtonProps) {
  return (
    <button
      ref={ref}
      type="button"
      className={classNames(getButtonLook('soft'), 'PaneButton', disabled && 'PaneButton--disabled')}
      disabled={disabled}
      onClick={onClick}
    >
      {icon}
      <span className="PaneButton__label">{children}</span>
      {theme === 'select' && <ChevronDown className="u-small-icon" aria-hidden />}
    </button>
  );
}
