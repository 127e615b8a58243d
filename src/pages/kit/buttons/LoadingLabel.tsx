import type { ReactNode } from 'react';
import { LoadingSpinnerIcon } from '../placeholders/LoadingSpinnerIcon';
import './LoadingLabel.css';

interface LoadingLabelProps {
  size: 'default' | 'medium';
  /** The label that the spinner replaces. */
  children: ReactNode;
}

/** The spinner of a loading button. The hidden label keeps the button's size, so that its neighbours don't move. */
export function LoadingLabel({ size, children }: LoadingLabelProps) {
  return (
    <span className="LoadingLabel">
      <span className="LoadingLabel__label" aria-hidden>
        {children}
      </span>
      <LoadingSpinnerIcon size={size} />
    </span>
  );
}
