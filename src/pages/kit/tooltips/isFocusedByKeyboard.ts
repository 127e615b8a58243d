import type { FocusEvent } from 'react';
import { findLayer } from '../overlays/layerOrigins';

/** Whether the user has moved the focus to a control. A menu or dialog that closes also returns the focus to it. */
export function isFocusedByKeyboard({ target, relatedTarget }: FocusEvent): boolean {
  const isReturned = relatedTarget instanceof Element && findLayer(relatedTarget) !== findLayer(target);
  return !isReturned && target.matches(':focus-visible');
}
