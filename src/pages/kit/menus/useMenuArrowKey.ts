import { type KeyboardEvent, useContext } from 'react';
import { I18nFormatsContext } from '../../../i18n/useI18n';

/** Returns a keydown handler for the arrow key that enters or exits a side panel, mirrored for RTL. */
export function useMenuArrowKey(movement: 'in' | 'out', action: () => void): (event: KeyboardEvent) => void {
  const isRightToLeft = useContext(I18nFormatsContext)?.direction === 'rtl';
  const key = (movement === 'in') === isRightToLeft ? 'ArrowLeft' : 'ArrowRight';
  return (event) => {
    // A calendar inside the panel may already have handled the arrow key.
    if (event.key !== key || event.defaultPrevented) return;
    event.preventDefault();
    event.stopPropagation();
    action();
  };
}
