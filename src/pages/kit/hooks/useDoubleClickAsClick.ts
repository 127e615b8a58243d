import { useEffect } from 'react';
import { ignoreDoubleClick } from '../utils/ignoreDoubleClick';

/** The buttons that open and close something. */
const TOGGLES = ':is(button, [role="button"])[aria-expanded]';

/**
 * Makes a double click on a button that opens a menu or popover count as one click. Otherwise its second half
 * would close the popover again or reach whatever has appeared under the pointer. Mount this once per page.
 */
export function useDoubleClickAsClick(): void {
  useEffect(() => {
    const handleClick = ({ detail, target }: MouseEvent) => {
      if (detail === 1 && target instanceof Element && target.closest(TOGGLES)) ignoreDoubleClick();
    };
    // A card or row may stop the event before it bubbles up.
    window.addEventListener('click', handleClick, true);
    return () => window.removeEventListener('click', handleClick, true);
  }, []);
}
