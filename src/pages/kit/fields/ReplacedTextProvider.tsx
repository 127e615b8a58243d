import { type ReactNode, useCallback, useEffect, useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { CLOSING_ATTRIBUTE } from '../focus/useReturnFocus';
import { Tooltip2 } from '../tooltips/Tooltip2';
import { TooltipSmallInfoContent } from '../tooltips/TooltipSmallInfoContent';
import { getAnchorElement, type TooltipAnchor } from '../tooltips/tooltipAnchor';
import { ReplacedTextContext } from './ReplacedTextContext';

/** Milliseconds for which the notice is shown. */
const DURATION = 8000;
/** Milliseconds in which a key doesn't hide the notice, because the user may not have seen it yet. */
const MIN_DURATION = 1500;
const OFFSET = 6;

/** Shows a notice at a field whose text is replaced while the user types. Mount it once per page. */
export function ReplacedTextProvider({ children }: { children: ReactNode }) {
  const { formatMessage } = useI18n();
  const [anchor, setAnchor] = useState<TooltipAnchor | null>(null);
  const [isVisible, setIsVisible] = useState(false);
  const show = useCallback(() => {
    const { activeElement: field } = document;
    if (!field || field === document.body) return;
    const place = field.getBoundingClientRect();
    setAnchor({
      contextElement: field,
      // A removed field has no place, and the notice would jump to the corner of the window.
      getBoundingClientRect: () => (field.isConnected ? field.getBoundingClientRect() : place),
    });
    setIsVisible(true);
  }, []);

  useEffect(() => {
    if (!isVisible) return;
    const controller = new AbortController();
    const hide = () => setIsVisible(false);
    const field = getAnchorElement(anchor);
    // The notice stays if somebody else closes the field, but not if the user does.
    const hideWithField = (event: Event) => {
      if (event instanceof KeyboardEvent && event.key !== 'Escape') return;
      requestAnimationFrame(() => {
        if (!field?.isConnected || field.closest(`[${CLOSING_ATTRIBUTE}]`)) hide();
      });
    };
    for (const type of ['keydown', 'click'])
      window.addEventListener(type, hideWithField, { capture: true, signal: controller.signal });
    const minimum = setTimeout(() => {
      for (const type of ['input', 'pointerdown'])
        window.addEventListener(type, hide, { capture: true, signal: controller.signal });
    }, MIN_DURATION);
    const timer = setTimeout(hide, DURATION);
    return () => {
      controller.abort();
      clearTimeout(minimum);
      clearTimeout(timer);
    };
  }, [isVisible, anchor]);

  const text = formatMessage('ReplacedTextProvider.notice');
  return (
    <ReplacedTextContext value={show}>
      {children}
      <span className="u-visually-hidden" role="status">
        {isVisible && text}
      </span>
      <Tooltip2
        from={anchor}
        isVisible={isVisible}
        position="bottom-start"
        offset={OFFSET}
        animation="fade"
        animationDelay={0}
      >
        <TooltipSmallInfoContent text={text} excludeArrow />
      </Tooltip2>
    </ReplacedTextContext>
  );
}
