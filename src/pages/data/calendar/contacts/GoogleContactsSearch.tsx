import { type ReactNode, useCallback } from 'react';
import { getProviderAccessToken } from '../accounts/providerAccessTokens';
import type { CalendarProviderRecord } from '../records/CalendarProviderRecord';
import { type ContactSearch, ContactSearchContext } from './ContactSearchContext';
import { fetchGoogleOtherContacts } from './googleContacts';

interface GoogleContactsSearchProps {
  /** The Google account of the event's calendar. */
  record: CalendarProviderRecord;
  children: ReactNode;
}

/** Lets the event form suggest people from a Google account. */
export function GoogleContactsSearch({ record, children }: GoogleContactsSearchProps) {
  const search = useCallback<ContactSearch>(
    (query, signal) =>
      fetchGoogleOtherContacts({ query, accessToken: getProviderAccessToken(record), signal }),
    [record],
  );
  return <ContactSearchContext value={search}>{children}</ContactSearchContext>;
}
