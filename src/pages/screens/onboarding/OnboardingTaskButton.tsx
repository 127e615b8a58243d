/*
 * Draws a button with a plus icon in front of its label. The icon is hidden from screen readers,
 * so the label alone names the button.
 */
import { CirclePlus } from 'lucide-react';
import type { ReactNode } from 'react';
import { BareButton } from '../../kit/buttons/BareButton';
import './OnboardingTaskButton.css';

interface OnboardingTaskButtonProps {
  children: ReactNode;
  onClick: () => void;
}

/** Adds an example. */
export function OnboardingTaskButton({ children, onClick }: OnboardingTaskButtonProps) {
  return (
    <BareButton className="OnboardingTaskButton" onClick={onClick}>
      <CirclePlus className="u-small-icon" aria-hidden />
      {children}
    </BareButton>
  );
}
