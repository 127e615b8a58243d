import { type ReactNode, useRef } from 'react';
import FocusLock from 'react-focus-lock';
import { isGuardedByLock } from './focusLock';

export interface FocusLockCombinationProps {
  children: ReactNode;
  disabled?: boolean | undefined;
  /** Moves the focus inside when the lock activates. */
  autoFocus?: boolean | undefined;
  /** Restores the previous focus when the lock deactivates. */
  returnFocus?: boolean | undefined;
  /** The focus can move freely between locks of the same group. */
  group?: string | undefined;
  className?: string | undefined;
}

/** Traps the focus within its children and any popups opened from them. */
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
