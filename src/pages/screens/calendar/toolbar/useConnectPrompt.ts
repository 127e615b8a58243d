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
  const { shouldShowConnectPrompts: canConnect, providerStates } = thirdPartyCalendarsApi.useProviders();
  const isOpen = useRef(false);
  const open = useStableCallback(async () => {
    // A failed attempt leaves the dialog open.
    if (isOpen.current) return;
    isOpen.current = true;
    await openModal(MyCalendarNoProvidersModal);
    isOpen.current = false;
  });
  const hasAccounts = providerStates.length > 0;
  const wasInvited = useRef(false);
  useEffect(() => {
    if (hasAccounts) wasInvited.current = false;
    // After a failed attempt the accounts are read again, and the invitation would cover the dialog that says why.
    if (!canConnect || wasInvited.current) return;
    wasInvited.current = true;
    void open();
  }, [canConnect, hasAccounts, open]);
  return canConnect ? () => void open() : null;
}
