import { useEffect, useState } from 'react';
import { logError } from '../../../base/logError';
import { getOutsideOrigin } from '../../../model/config/getOutsideOrigin';
import { isServiceLocal } from '../../../model/config/getServiceOrigin';
import { serviceUrls } from '../../../model/config/serviceUrls';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { errorNotification } from '../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';
import { loadStylesheetOnce } from '../../kit/utils/loadStylesheetOnce';
import { loadOutsideScript } from '../outsideFiles/loadOutsideScript';

interface CalendlyApi {
  initPopupWidget(options: { url: string }): void;
}

const getAssetUrl = (file: string) => `${getOutsideOrigin('calendly')}/assets/external/${file}`;

/** The stand-in's dialog is part of the page. The real one is a frame. */
const getBookingOrigin = () => (isServiceLocal() ? location.origin : 'https://calendly.com');

let loadStyles: (() => void) | undefined;

function loadCalendly(): Promise<CalendlyApi> {
  loadStyles ??= loadStylesheetOnce(getAssetUrl('widget.css'));
  loadStyles();
  return loadOutsideScript<CalendlyApi>({ src: getAssetUrl('widget.js'), globalName: 'Calendly' });
}

/** Loads the booking widget, and returns a function that opens it. */
export function useCalendlySession({ onEventScheduled }: { onEventScheduled: () => void }) {
  const toasts = useMiniToastNotifications();
  const [isLoading, setIsLoading] = useState(true);
  useEffect(() => {
    loadCalendly()
      // A click tries again.
      .catch((error) => logError(error, 'useCalendlySession()'))
      .finally(() => setIsLoading(false));
  }, []);

  const handleScheduled = useStableCallback(onEventScheduled);
  useEffect(() => {
    const handleMessage = ({ origin, data }: MessageEvent) => {
      if (origin === getBookingOrigin() && data?.event === 'calendly.event_scheduled') handleScheduled();
    };
    window.addEventListener('message', handleMessage);
    return () => window.removeEventListener('message', handleMessage);
  }, [handleScheduled]);

  return {
    isLoading,
    async openBooking(): Promise<void> {
      setIsLoading(true);
      try {
        const api = await loadCalendly();
        api.initPopupWidget({ url: serviceUrls.CALENDLY_LINK });
      } catch (error) {
        logError(error, 'useCalendlySession()');
        toasts.set({ ...errorNotification(), yieldsToNext: true });
      } finally {
        setIsLoading(false);
      }
    },
  };
}
