import { type ReactNode, useContext, useLayoutEffect, useRef } from 'react';
import { KeyboardShortcutsPausedContext } from '../keys/KeyboardShortcutsContext';
import { holdFocus } from './holdFocus';

const GUARD_STYLE = { position: 'fixed', inset: '1px auto auto 1px', inlineSize: 1, blockSize: 0 } as const;

interface FocusLockCombinationProps {
  className?: string | undefined;
  children: ReactNode;
}

/** Traps the focus within its children and any popups opened from them. */
export function FocusLockCombination({ className, children }: FocusLockCombinationProps) {
  const lock = useRef<HTMLDivElement>(null);
  /** The last focused element. React's focus events also come from popups rendered by the children. */
  const focused = useRef<EventTarget>(null);
  // An active lock in a popup that is closing would move the focus to the first control of the window.
  const isActive = !useContext(KeyboardShortcutsPausedContext);

  useLayoutEffect(() => {
    if (lock.current && isActive) return holdFocus(lock.current, (element) => element === focused.current);
  }, [isActive]);

  // The browser decides what comes after an iframe or a group of radio buttons. When Tab leaves the last
  // control, it gets to the guard, and the lock moves the focus on to the first one.
  const guard = <div data-focus-guard tabIndex={isActive ? 0 : -1} style={GUARD_STYLE} />;
  return (
    <>
      {guard}
      <div
        ref={lock}
        className={className}
        data-focus-lock-disabled={!isActive}
        onFocusCapture={({ target }) => {
          focused.current = target;
        }}
      >
        {children}
      </div>
      {guard}
    </>
  );
}
