import { type KeyboardEvent, type ReactNode, type RefObject, useLayoutEffect, useRef } from 'react';
import { isShortcutTargetEditable } from '../../keys/isShortcutTargetEditable';
import './DropdownMenuList.css';

interface DropdownMenuListProps {
  children: ReactNode;
  /** Takes the keyboard when shown, unless somebody is typing. */
  takesFocus?: 'always' | 'whenOpenedByKeyboard' | undefined;
  /** While true, clicks are dropped: the second one of a double click must not choose again. */
  isClosing?: RefObject<boolean>;
}

const STOP = '.DropdownMenu__Item[tabindex="0"]';
const SELECTED_STOP = `${STOP}.DropdownMenu__Item--selected`;
/** Fields that move a caret or a value with the vertical arrows. */
const ARROW_USER = 'textarea, select, [contenteditable], input:not([type="text"], [type="search"])';

function takeFocus(list: HTMLElement, when: 'always' | 'whenOpenedByKeyboard'): void {
  const { activeElement } = document;
  if (!activeElement || isShortcutTargetEditable(activeElement, new Set())) return;
  const isByKeyboard = activeElement !== document.body && activeElement.matches(':focus-visible');
  const stop = list.querySelector<HTMLElement>(SELECTED_STOP) ?? list.querySelector<HTMLElement>(STOP);
  if (isByKeyboard && stop) stop.focus({ preventScroll: true });
  // No item is marked after a mouse click; the arrow keys lead to the first one all the same.
  else if (when === 'always') list.focus({ preventScroll: true });
}

function findNextStop({ key, currentTarget, target }: KeyboardEvent<HTMLElement>): HTMLElement | undefined {
  // Events of popups opened from the menu pass here too.
  if (!(target instanceof Element) || !currentTarget.contains(target) || target.matches(ARROW_USER)) return;
  const stops = [...currentTarget.querySelectorAll<HTMLElement>(STOP)];
  const index = stops.findIndex((stop) => stop.contains(target));
  if (key === 'ArrowDown') return stops[(index + 1) % stops.length];
  if (key === 'ArrowUp') return stops.at(Math.max(index, 0) - 1);
  if (index === -1) return;
  return key === 'Home' ? stops[0] : key === 'End' ? stops.at(-1) : undefined;
}

/** The items of a menu: the arrow keys lead from one to the next. */
export function DropdownMenuList({ children, takesFocus, isClosing }: DropdownMenuListProps) {
  const list = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    if (takesFocus && list.current) takeFocus(list.current, takesFocus);
  }, [takesFocus]);

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: its items are what people operate.
    <div
      ref={list}
      className="DropdownMenuList"
      tabIndex={-1}
      onClickCapture={(event) => {
        if (isClosing?.current) event.stopPropagation();
      }}
      onKeyDown={(event) => {
        const stop = event.defaultPrevented ? undefined : findNextStop(event);
        if (!stop) return;
        event.preventDefault();
        stop.focus();
      }}
    >
      {children}
    </div>
  );
}
