import type { KeyboardEvent } from 'react';
import { isTextField } from '../keys/isTextField';

const CHECKBOX = '[role="checkbox"]:enabled';

/**
 * Handles the keys of an element around rows with checkboxes. The arrow keys move the focus from checkbox to checkbox,
 * also from elsewhere in a row or between the rows. Space ticks the row that has the focus itself, as after leaving its
 * text.
 */
export function moveBetweenCheckboxes(event: KeyboardEvent<HTMLElement>): void {
  const { key, currentTarget } = event;
  const target = event.target as Element;
  const isWithModifier = event.altKey || event.ctrlKey || event.metaKey || event.shiftKey;
  // The menu of a row is rendered elsewhere, although its events arrive here too.
  if (isWithModifier || event.defaultPrevented || isTextField(target) || !currentTarget.contains(target))
    return;

  if (key === ' ' && target.matches('li')) {
    const checkbox = target.querySelector<HTMLElement>(CHECKBOX);
    if (!checkbox) return;
    event.preventDefault();
    checkbox.focus({ preventScroll: true });
    if (!event.repeat) checkbox.click();
    return;
  }

  if (key !== 'ArrowUp' && key !== 'ArrowDown') return;
  const checkboxes = [...currentTarget.querySelectorAll<HTMLElement>(CHECKBOX)];
  if (checkboxes.length === 0) return;
  // At the end, the list doesn't scroll either: Space would tick a row that is out of sight.
  event.preventDefault();
  const place = target.closest('li') ?? target;
  const isOn = (side: number) => (checkbox: Element) => place.compareDocumentPosition(checkbox) === side;
  const next =
    key === 'ArrowDown'
      ? checkboxes.find(isOn(Node.DOCUMENT_POSITION_FOLLOWING))
      : checkboxes.findLast(isOn(Node.DOCUMENT_POSITION_PRECEDING));
  next?.focus({ preventScroll: true });
  (next?.closest('li') ?? next)?.scrollIntoView({ block: 'nearest' });
}
