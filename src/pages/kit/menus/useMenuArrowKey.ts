import { type KeyboardEvent, useContext } from 'react';
import { I18nFormatsContext } from '../../../i18n/useI18n';

/** A key handler for the arrow that leads into a side panel or out of it, whichever way the page reads. */
export function useMenuArrowKey(way: 'in' | 'out', action: () => void): (event: KeyboardEvent) => void {
  const isRightToLeft = useContext(I18nFormatsContext)?.direction === 'rtl';
  const key = (way === 'in') === isRightToLeft ? 'ArrowLeft' : 'ArrowRight';
  return (event) => {
    // A calendar in the panel has its own use for the arrows.
    if (event.key !== key || event.defaultPrevented) return;
    event.preventDefault();
    event.stopPropagation();
    action();
  };
}
