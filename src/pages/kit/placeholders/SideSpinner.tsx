import type { ReactNode } from 'react';
import { classNames } from '../utils/classNames';
import { LoadingSpinnerIcon } from './LoadingSpinnerIcon';
import './SideSpinner.css';

interface SideSpinnerProps {
  isVisible: boolean;
  children?: ReactNode;
  /** "negative" for text on a filled button. */
  theme?: 'default' | 'negative' | undefined;
}

/** Tells beside a text that what it names is under way. */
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
