import { ServiceError } from '../../http/ServiceError';
import type { Service } from '../../Service';
import type { ServiceDatabase } from '../../storage/ServiceDatabase';
import type { CalendarAccount } from '../accounts/CalendarAccounts';
import { CalDavServer, type CalDavUser, type Credentials } from './CalDavServer';
import type { CalendarServer } from './CalendarServer';
import { fillSampleServer } from './fillSampleServer';
import { isSampleUser, SAMPLE_PASSWORD, SampleServer } from './SampleServer';

/** Checks the password. Throws an error that explains the problem to the user. */
export async function connectAppleAccount(
  { database, settings }: Pick<Service, 'database' | 'settings'>,
  credentials: Credentials,
): Promise<CalDavUser> {
  const { username, password } = credentials;
  if (!isSampleUser(username)) return CalDavServer.findUser(settings.calDavUrl, credentials);
  if (password !== SAMPLE_PASSWORD) {
    throw new ServiceError(400, `The password of a sample account is "${SAMPLE_PASSWORD}"`);
  }
  return connectSampleAccount(database, username);
}

/** A new sample account is filled with events. */
export function connectSampleAccount(database: ServiceDatabase, username: string): CalDavUser {
  const server = new SampleServer(database, username);
  if (server.isEmpty) fillSampleServer(server, username, new Date());
  return { home: server.home, addresses: [username.toLowerCase()] };
}

export function openCalendarServer(
  { database, calendarAccounts }: Pick<Service, 'database' | 'calendarAccounts'>,
  account: CalendarAccount,
): CalendarServer {
  if (isSampleUser(account.address)) return new SampleServer(database, account.address);
  const { username, caldav } = account;
  const { password } = calendarAccounts.getSecrets(account);
  if (!caldav || !username || !password) {
    throw new ServiceError(
      400,
      'The password of this calendar account is missing. Connect the account again',
    );
  }
  return new CalDavServer(caldav.home, { username, password });
}
