import { useEffect, useRef } from 'react';
import { thirdPartyCalendarsApi } from '../../../data/calendar/accounts/thirdPartyCalendarsApi';
import { useUserSessionStorageBooleanKey } from '../../../data/settings/useUserSessionStorageBooleanKey';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { openModal } from '../../../kit/modals/openModal';
import { MyCalendarNoProvidersModal } from '../../../widgets/events/connections/MyCalendarNoProvidersModal';

/**
 * Invites a user without a calendar account to connect one, until the dialog has been closed once. Returns the
 * function that opens the dialog again, or null if there is an account.
 */
export function useConnectPrompt(): (() => void) | null {
  const { shouldShowConnectPrompts: canConnect } = thirdPartyCalendarsApi.useProviders();
  const [wasInvited, setWasInvited] = useUserSessionStorageBooleanKey('calendar-connect-invited', false);
  const isOpen = useRef(false);
  const open = useStableCallback(async () => {
    // A failed attempt leaves the dialog open.
    if (isOpen.current) return;
    isOpen.current = true;
    await openModal(MyCalendarNoProvidersModal);
    isOpen.current = false;
    setWasInvited(true);
  });
  useEffect(() => {
    if (canConnect && !wasInvited) void open();
  }, [canConnect, wasInvited, open]);
  return canConnect ? () => void open() : null;
}
