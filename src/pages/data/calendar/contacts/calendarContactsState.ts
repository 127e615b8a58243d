import { atom } from 'jotai';
import { selectAtom } from 'jotai/utils';
import { authSelectors } from '../../account/authSelectors';
import { getProviderAccessToken } from '../accounts/providerAccessTokens';
import { runCalendarRequestWithRetry } from '../accounts/runCalendarRequestWithRetry';
import { createReadingAtom } from '../myCalendar/createReadingAtom';
import { myCalendarProvidersState } from '../myCalendar/myCalendarData';
import { fetchGoogleContacts, type GoogleContact } from './googleContacts';

/** Hiding a calendar changes an account's record, but not its contacts. */
const accountsAtom = selectAtom(
  myCalendarProvidersState,
  (records) => records.filter(({ provider }) => provider === 'google'),
  (a, b) => a.length === b.length && a.every(({ id }, index) => id === b[index]?.id),
);

const contactsAtom = createReadingAtom(async (get): Promise<readonly GoogleContact[]> => {
  const authToken = get(authSelectors.authToken);
  // An account whose contacts can't be read doesn't hide those of the others.
  const results = await Promise.allSettled(
    get(accountsAtom).map((providerRecord) =>
      runCalendarRequestWithRetry(() => fetchGoogleContacts(getProviderAccessToken(providerRecord)), {
        providerRecord,
        authToken,
      }),
    ),
  );
  return results.flatMap((result) => (result.status === 'fulfilled' ? result.value : []));
});

/** The people whom the event form offers to invite. Empty until they have been read. */
export const calendarContactsState = atom((get) => get(contactsAtom).value ?? []);
