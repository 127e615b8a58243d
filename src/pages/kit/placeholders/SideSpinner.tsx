import type { ReactNode } from 'react';
import { classNames } from '../utils/classNames';
import { LoadingSpinnerIcon } from './LoadingSpinnerIcon';
import './SideSpinner.css';

interface SideSpinnerProps {
  isVisible: boolean;
  children?: ReactNode;
  /** Use "negative" for text on a filled button. */
  theme?: 'default' | 'negative' | undefined;
}

/** Shows a spinner next to a label while its action is in progress. */
export function SideSpinner({ isVisible, children, theme = 'default' }: SideSpinnerProps) {
  return (
    <span className={classNames('SideSpinner', theme === 'negative' && 'SideSpinner--negativeTheme')}>
      {children}
      <span className="SideSpinner__icon" aria-hidden={!isVisible}>
        <LoadingSpinnerIcon spin={isVisible} />
      </span>
    </span>
  );
}
