import { useEffect, useRef } from 'react';
import { thirdPartyCalendarsApi } from '../../../data/calendar/accounts/thirdPartyCalendarsApi';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { openModal } from '../../../kit/modals/openModal';
import { MyCalendarNoProvidersModal } from '../../../widgets/events/connections/MyCalendarNoProvidersModal';

/**
 * Invites a user without a calendar account to connect one. Returns the function that opens the dialog again, or
 * null if there is an account.
 */
export function useConnectPrompt(): (() => void) | null {
  const { shouldShowConnectPrompts, isConnecting } = thirdPartyCalendarsApi.useProviders();
  const canConnect = shouldShowConnectPrompts && !isConnecting;
  const isOpen = useRef(false);
  const open = useStableCallback(async () => {
    // A failed attempt leaves the dialog open.
    if (isOpen.current) return;
    isOpen.current = true;
    await openModal(MyCalendarNoProvidersModal);
    isOpen.current = false;
  });
  useEffect(() => {
    if (canConnect) void open();
  }, [canConnect, open]);
  return canConnect ? () => void open() : null;
}
