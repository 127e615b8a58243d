import { type ReactNode, useCallback, useContext, useRef } from 'react';
import FocusLock from 'react-focus-lock';
import { KeyboardShortcutsPausedContext } from '../keys/KeyboardShortcutsContext';
import { isGuardedByLock } from './focusLock';

const RETURN_FOCUS_OPTIONS = { preventScroll: true };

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
  // An active lock in a popup that is closing would move the focus to the first control of the window.
  const isClosing = useContext(KeyboardShortcutsPausedContext);
  // The lock activates anew whenever a prop changes. If a field saves on blur and that renders the dialog, the
  // lock would take the focus before it reaches the field that the user has clicked.
  const isGuarded = useCallback((element: Element) => isGuardedByLock(element, lock.current), []);
  return (
    <FocusLock
      ref={lock}
      disabled={disabled || isClosing}
      autoFocus={autoFocus}
      returnFocus={returnFocus && RETURN_FOCUS_OPTIONS}
      whiteList={isGuarded}
      {...(group !== undefined && { group })}
      {...(className !== undefined && { className })}
    >
      {children}
    </FocusLock>
  );
}
