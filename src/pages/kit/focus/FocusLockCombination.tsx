import { type ReactNode, useRef } from 'react';
import FocusLock from 'react-focus-lock';
import { isGuardedByLock } from './focusLock';

export interface FocusLockCombinationProps {
  children: ReactNode;
  disabled?: boolean | undefined;
  /** Moves the focus inside when the lock starts. */
  autoFocus?: boolean | undefined;
  /** Puts the focus back when the lock ends. */
  returnFocus?: boolean | undefined;
  /** Locks of one group share the focus. */
  group?: string | undefined;
  className?: string | undefined;
}

/** Keeps the focus inside, and in the popups opened from inside. */
export function FocusLockCombination({
  children,
  disabled = false,
  autoFocus = true,
  returnFocus = false,
  group,
  className,
}: FocusLockCombinationProps) {
  const lock = useRef<HTMLElement>(null);
  return (
    <FocusLock
      ref={lock}
      disabled={disabled}
      autoFocus={autoFocus}
      returnFocus={returnFocus && { preventScroll: true }}
      whiteList={(element) => isGuardedByLock(element, lock.current)}
      {...(group !== undefined && { group })}
      {...(className !== undefined && { className })}
    >
      {children}
    </FocusLock>
  );
}
