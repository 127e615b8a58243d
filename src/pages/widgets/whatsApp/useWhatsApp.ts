/*
 * Passes the result of `useAuthWhatsApp` through unchanged, and compares its flag for personal
 * messages between renders to track disconnections.
 */
import { useEffect } from 'react';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useAuthWhatsApp } from '../../auth/useAuthWhatsApp';
import { usePreviousValue } from '../../kit/hooks/usePreviousValue';

/** Like `useAuthWhatsApp`, and reports when the user disconnects WhatsApp. */
export function useWhatsApp() {
  const whatsApp = useAuthWhatsApp();
  const analytics = useAnalytics();
  const { isWhatsAppEnabled } = whatsApp;
  const wasEnabled = usePreviousValue(isWhatsAppEnabled, isWhatsAppEnabled);
  useEffect(() => {
    // Only a change from on to off counts, so nothing is sent for users who never had it on.
    if (wasEnabled && !isWhatsAppEnabled) analytics?.track('disconnected_from_whatsapp');
  }, [wasEnabled, isWhatsAppEnabled, analytics]);
  return whatsApp;
}
