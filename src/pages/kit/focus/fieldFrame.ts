import type { KeyboardEvent } from 'react';
import { getShortcutCombinationFromEvent } from '../keys/getShortcutCombinationFromEvent';
import { isEditingKey } from './watchTyping';

const FRAME_ATTRIBUTE = 'data-field-frame';

type TextControl = HTMLInputElement | HTMLTextAreaElement;

function focusAtEnd(field: TextControl): void {
  field.focus();
  // The browser throws for an email address, where it puts the caret back by itself.
  if (field.type !== 'email') field.setSelectionRange(field.value.length, field.value.length);
}

/** Whether the browser will paste into the focused field, which may get the focus while the key is handled. */
export function isPasteKey({ ctrlKey, metaKey, altKey, nativeEvent }: KeyboardEvent): boolean {
  return (ctrlKey || metaKey) && !altKey && getShortcutCombinationFromEvent(nativeEvent).keys.has('V');
}

/** Passes the keys that a frame receives on to its field. */
function handleKeyDown(event: KeyboardEvent<HTMLElement>): void {
  const { key, shiftKey, repeat, target, currentTarget } = event;
  const field = currentTarget.querySelector<HTMLInputElement>('input:enabled');
  if (field?.type === 'range') {
    // While a slider has the focus, the arrow keys change its value instead of moving on.
    if (key === 'Enter') (target === field ? currentTarget : field).focus();
    return;
  }
  if (!field || target !== currentTarget) return;
  // Tab would only enter the field. From the field, the browser goes on to the next control.
  if (key === 'Tab' && !shiftKey) field.focus();
  if (key === 'Enter' && !repeat) {
    event.preventDefault();
    focusAtEnd(field);
  }
  if (!isEditingKey(event.nativeEvent) && !isPasteKey(event)) return;
  // The browser then adds the letter to the field. A digit at the end of a number would make it ten times as large, so it
  // replaces the number. In a table, it replaces any value, as after Tab.
  focusAtEnd(field);
  if (field.inputMode === 'decimal' || currentTarget.getAttribute(FRAME_ATTRIBUTE) === 'cell') field.select();
}

function handleNameKeyDown(event: KeyboardEvent<HTMLElement>): void {
  const { key, shiftKey, repeat, target, currentTarget } = event;
  // The key goes on to the dialog around the field, if there is one, and closes it.
  if (key === 'Escape' && target instanceof HTMLTextAreaElement && !event.nativeEvent.isComposing)
    currentTarget.focus();
  const field = currentTarget.querySelector<TextControl>('input:enabled, textarea:enabled');
  if (target !== currentTarget) return;
  // As for a value. The title of a pane is a text area, which comes after its frame in the tab order.
  if (key === 'Tab' && !shiftKey && field?.matches('input')) field.focus();
  if (key !== 'Enter' || repeat) return;
  // The browser would add a line break.
  event.preventDefault();
  if (field) focusAtEnd(field);
  // A note with links becomes a text area when it gets the focus.
  else currentTarget.querySelector<HTMLElement>('[role="textbox"]')?.focus();
}

/**
 * The props of an element around an input that holds a value. It has the focus when the user has left the input with
 * Enter or Escape, and when the arrow keys have led to it. What the user then types goes into the input, where it
 * replaces a number. Enter starts and ends the use of a slider.
 */
export const FIELD_FRAME_PROPS = { [FRAME_ATTRIBUTE]: '', tabIndex: -1, onKeyDown: handleKeyDown };

/** The same in a cell of a table, where what the user types replaces any value. */
export const CELL_FRAME_PROPS = { ...FIELD_FRAME_PROPS, [FRAME_ATTRIBUTE]: 'cell' };

/**
 * The same for a name or a note. Only Enter or a click starts editing it, because what is typed by mistake would change
 * it for all members.
 */
export const NAME_FRAME_PROPS = { [FRAME_ATTRIBUTE]: 'name', tabIndex: -1, onKeyDown: handleNameKeyDown };

/** Returns the frame of an input, or the control itself if it has none. */
export function getFieldFrame(control: HTMLElement): HTMLElement {
  return (control.matches('input') && control.closest<HTMLElement>(`[${FRAME_ATTRIBUTE}]`)) || control;
}

/** Takes the focus out of an input that has a frame. */
export function leaveField(input: HTMLInputElement): void {
  // After a plain `blur()`, a dialog would focus its first control and Tab would restart from the top.
  getFieldFrame(input).focus();
}

/** Leaves an input on Enter and on Escape, which therefore doesn't close the dialog around it. */
export function leaveFieldWithKey(event: KeyboardEvent<HTMLInputElement>): void {
  if ((event.key !== 'Enter' && event.key !== 'Escape') || event.nativeEvent.isComposing) return;
  event.preventDefault();
  event.stopPropagation();
  leaveField(event.currentTarget);
}
