import { type ReactNode, useCallback, useEffect, useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { CLOSING_ATTRIBUTE } from '../focus/useReturnFocus';
import { Tooltip2 } from '../tooltips/Tooltip2';
import { TooltipSmallInfoContent } from '../tooltips/TooltipSmallInfoContent';
import { getAnchorElement, type TooltipAnchor } from '../tooltips/tooltipAnchor';
import { type FieldNotice, FieldNoticeContext } from './FieldNoticeContext';

/** Milliseconds for which the notice is shown. */
const DURATION = 8000;
/** Milliseconds in which a key doesn't hide the notice, because the user may not have seen it yet. */
const MIN_DURATION = 1500;
const OFFSET = 6;
/** Pixels that the notice needs above or below the field. */
const NOTICE_HEIGHT = 60;

/** Returns the place of a field. If the field is taller than the window, its end leaves room for the notice. */
function getPlace(field: Element): DOMRect {
  const place = field.getBoundingClientRect();
  const end = window.innerHeight - NOTICE_HEIGHT;
  if (place.top > NOTICE_HEIGHT || place.bottom < end) return place;
  return new DOMRect(place.x, place.y, place.width, end - place.y);
}

/**
 * Reports what a native field is about to refuse because of its `maxLength`. While an input method is composing, the
 * browser doesn't limit the text yet.
 */
function watchMaxLength(onExceeded: (maxLength: number) => void): () => void {
  const handleBeforeInput = ({ target, data, isComposing }: InputEvent) => {
    const isField = target instanceof HTMLInputElement || target instanceof HTMLTextAreaElement;
    if (!isField || !data || isComposing || target.maxLength < 0) return;
    const { value, selectionStart, selectionEnd, maxLength } = target;
    const keptLength = value.length - ((selectionEnd ?? 0) - (selectionStart ?? 0));
    if (keptLength + data.replaceAll('\r\n', '\n').length > maxLength) onExceeded(maxLength);
  };
  window.addEventListener('beforeinput', handleBeforeInput, { capture: true });
  return () => window.removeEventListener('beforeinput', handleBeforeInput, { capture: true });
}

/**
 * Shows a notice at a field whose text is replaced while the user types, or that has no room for all of it. Mount it
 * once per page.
 */
export function FieldNoticeProvider({ children }: { children: ReactNode }) {
  const { formatMessage } = useI18n();
  const [notice, setNotice] = useState<FieldNotice>({ type: 'replaced' });
  const [anchor, setAnchor] = useState<TooltipAnchor | null>(null);
  const [isVisible, setIsVisible] = useState(false);
  const show = useCallback((next: FieldNotice) => {
    const { activeElement: field } = document;
    if (!field || field === document.body) return;
    const place = getPlace(field);
    setAnchor({
      contextElement: field,
      // A removed field has no place, and the notice would jump to the corner of the window.
      getBoundingClientRect: () => (field.isConnected ? getPlace(field) : place),
    });
    setNotice(next);
    setIsVisible(true);
  }, []);
  useEffect(() => watchMaxLength((maxLength) => show({ type: 'cutOff', maxLength })), [show]);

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

  const text =
    notice.type === 'cutOff'
      ? formatMessage('FieldNoticeProvider.cutOff', { count: notice.maxLength })
      : formatMessage('FieldNoticeProvider.replaced');
  return (
    <FieldNoticeContext value={show}>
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
    </FieldNoticeContext>
  );
}
