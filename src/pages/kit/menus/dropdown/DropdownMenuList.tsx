import { type KeyboardEvent, type ReactNode, type RefObject, useLayoutEffect, useRef, useState } from 'react';
import { isShortcutTargetEditable } from '../../keys/isShortcutTargetEditable';
import { isTextField } from '../../keys/isTextField';
import { LetterSearch } from './LetterSearch';
import './DropdownMenuList.css';

interface DropdownMenuListProps {
  children: ReactNode;
  /** When to focus the menu on mount. The focus is never taken from a text field. */
  takesFocus?: 'always' | 'whenOpenedByKeyboard' | undefined;
  /** While true, clicks are ignored, so that a double click can't activate an item twice. */
  isClosing?: RefObject<boolean>;
}

const CLICKABLE_ITEM_SELECTOR = '.DropdownMenu__Item[tabindex="0"]';
const SELECTED_ITEM_SELECTOR = `${CLICKABLE_ITEM_SELECTOR}.DropdownMenu__Item--selected`;
/** An item that isn't clickable itself may have a control at its end. */
const ITEM_SELECTOR = `${CLICKABLE_ITEM_SELECTOR}, .DropdownMenu__Item:not([tabindex]) .DropdownMenu__Item__Accessory button:enabled`;
/** A side panel may start with other controls than items, such as a calendar. */
const PANEL_CONTROL_SELECTOR = `${ITEM_SELECTOR}, button:enabled, input:enabled`;
/** Fields that use the up and down arrows themselves, to move the caret or change their value. */
const ARROW_KEY_FIELD_SELECTOR =
  'textarea, select, [contenteditable], input:not([type="text"], [type="search"])';

function takeFocus(list: HTMLElement, when: 'always' | 'whenOpenedByKeyboard'): void {
  const { activeElement } = document;
  if (!activeElement || isShortcutTargetEditable(activeElement, new Set())) return;
  const isByKeyboard = activeElement !== document.body && activeElement.matches(':focus-visible');
  const first = when === 'always' ? ITEM_SELECTOR : PANEL_CONTROL_SELECTOR;
  const item =
    list.querySelector<HTMLElement>(SELECTED_ITEM_SELECTOR) ?? list.querySelector<HTMLElement>(first);
  if (isByKeyboard && item) item.focus({ preventScroll: true });
  // After a mouse click, focus the list instead: no item is highlighted, but the arrow keys still work.
  else if (when === 'always') list.focus({ preventScroll: true });
}

function findNextItem(event: KeyboardEvent<HTMLElement>, letters: LetterSearch): HTMLElement | undefined {
  const { key, currentTarget, target, nativeEvent } = event;
  // React also bubbles events from portalled popups to this handler.
  if (
    !(target instanceof Element) ||
    !currentTarget.contains(target) ||
    target.matches(ARROW_KEY_FIELD_SELECTOR)
  )
    return;
  const items = [...currentTarget.querySelectorAll<HTMLElement>(ITEM_SELECTOR)];
  const index = items.findIndex((item) => item.contains(target));
  if (key === 'ArrowDown') return items[(index + 1) % items.length];
  if (key === 'ArrowUp') return items.at(Math.max(index, 0) - 1);
  const found = isTextField(target) ? undefined : letters.find(items, index, nativeEvent);
  if (found) return found;
  // In another control, such as a search field, these keys have their own meaning.
  if (index === -1 && target !== currentTarget) return;
  return key === 'Home' ? items[0] : key === 'End' ? items.at(-1) : undefined;
}

/** Wraps a menu's items and moves the focus between them with the arrow, Home, End and letter keys. */
export function DropdownMenuList({ children, takesFocus, isClosing }: DropdownMenuListProps) {
  const list = useRef<HTMLDivElement>(null);
  const [letters] = useState(() => new LetterSearch());
  useLayoutEffect(() => {
    if (takesFocus && list.current) takeFocus(list.current, takesFocus);
  }, [takesFocus]);

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: only handles events bubbling from the items
    <div
      ref={list}
      className="DropdownMenuList"
      tabIndex={-1}
      onClickCapture={(event) => {
        if (isClosing?.current) event.stopPropagation();
      }}
      onKeyDown={(event) => {
        const item = event.defaultPrevented ? undefined : findNextItem(event, letters);
        if (!item) return;
        event.preventDefault();
        item.focus();
      }}
    >
      {children}
    </div>
  );
}
