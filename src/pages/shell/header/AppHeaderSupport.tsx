/*
 * Turns the status from `useIntercom()` into a header button: a spinner while the chat is opening,
 * and an expanded state while it is open. An effect watches the same status to give the focus back
 * after closing.
 */
import { Headset } from 'lucide-react';
import { useEffect, useRef } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useIntercom } from '../../data/supportChat/useIntercom';
import { LoadingSpinnerIcon } from '../../kit/placeholders/LoadingSpinnerIcon';
import { AppHeaderControlButton } from './AppHeaderControlButton';

/** Opens and closes the support chat. */
export function AppHeaderSupport() {
  const label = useI18n().formatMessage('AppHeader.support.label');
  const analytics = useAnalytics();
  const { status, show, hide } = useIntercom();
  const button = useRef<HTMLButtonElement>(null);
  // Remembers the previous status between effects without causing a render.
  const wasOpen = useRef(false);
  // A click leaves no focus to which the chat could return it, and the view would take it.
  useEffect(() => {
    // Only the step from open to closed counts, so the first render with a closed chat doesn't
    // take the focus.
    const hasClosed = wasOpen.current && status === 'closed';
    // The body is the active element when nothing else has the focus. If the user has moved on to
    // a field, the focus stays there.
    if (hasClosed && document.activeElement === document.body) button.current?.focus({ preventScroll: true });
    // Has to come after the check, which needs the earlier value.
    wasOpen.current = status === 'open';
  }, [status]);
  const toggle = () => {
    // Returns before the tracking, so only opening is recorded. While the chat is opening,
    // `AppHeaderControlButton` drops the click handler, so this isn't called.
    if (status === 'open') return hide();
    analytics?.track('intercom_tapped', { extra_str1: 'search_bar' });
    show();
  };
  return (
    <AppHeaderControlButton
      ref={button}
      label={label}
      title={label}
      disabled={status === 'opening'}
      isExpanded={status === 'open'}
      onClick={toggle}
    >
      {status === 'opening' ? <LoadingSpinnerIcon /> : <Headset aria-hidden />}
    </AppHeaderControlButton>
  );
}
