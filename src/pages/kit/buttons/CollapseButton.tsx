/*
 * Wraps `IconButton` and reports the state to screen readers; the state itself belongs to the
 * caller.
 */
import { ChevronDown } from 'lucide-react';
import { classNames } from '../utils/classNames';
import type { BareButtonProps } from './BareButton';
import { IconButton } from './IconButton';
import './CollapseButton.css';

interface CollapseButtonProps extends Omit<BareButtonProps, 'children'> {
  'aria-label': string;
  /**
   * Inverted for `aria-expanded`: true here gives false there.
   */
  isCollapsed: boolean;
}

/** The chevron in a heading that collapses the rows below it. */
export function CollapseButton({ isCollapsed, className, ...rest }: CollapseButtonProps) {
  return (
    <IconButton
      {...rest}
      size="small"
      className={classNames('CollapseButton', className)}
      aria-expanded={!isCollapsed}
    >
      <ChevronDown aria-hidden />
    </IconButton>
  );
}
