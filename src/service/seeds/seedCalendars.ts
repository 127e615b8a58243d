/*
 * Gives the user four connected accounts without a sign-in: Google, Microsoft and Apple calendars
 * and Zoom. The first two get tokens from a grant made through `OpenIdIssuer`, while the Apple one
 * is a sample CalDAV account with a password. The three calendar accounts go into
 * `calendarAccounts`, with details and secrets as separate arguments.
 */
import { randomUUID } from 'node:crypto';
import { connectSampleAccount } from '../calendars/caldav/openCalendarServer';
import { SAMPLE_PASSWORD } from '../calendars/caldav/SampleServer';
import { connectZoomAccount } from '../calendars/meetingRoutes';
import { OpenIdIssuer } from '../outside/OpenIdIssuer';
import type { DemoAccount } from './DemoAccount';

const GOOGLE_SCOPES = ['calendar', 'contacts.readonly', 'contacts.other.readonly', 'directory.readonly'];
const MICROSOFT_SCOPES = ['Calendars.ReadWrite', 'User.Read', 'People.Read', 'offline_access'];

/** Connects a calendar account of each provider, and Zoom. Their sample events are created at the first use. */
export function seedCalendars({ service, changes, userId }: DemoAccount): void {
  const { calendarAccounts, database } = service;
  // The part before the @, in lower case, is reused for the three calendar addresses, so the
  // accounts look as if they belong to the same person.
  const [name = ''] = String(changes.get('user', userId).data.email).toLowerCase().split('@');

  // The scopes are joined with spaces, the form in which OAuth puts several into one `scope`
  // string.
  function connect(provider: 'google' | 'microsoft', address: string, scopes: readonly string[]): void {
    const issuer = new OpenIdIssuer(service, `${provider}-oidc`);
    const tokens = issuer.createGrant({ account: address, scope: scopes.join(' ') });
    const secrets = { accessToken: tokens.access_token, refreshToken: tokens.refresh_token };
    calendarAccounts.add(userId, { id: randomUUID(), provider, name: address, address }, secrets);
  }

  const googleScopes = GOOGLE_SCOPES.map((scope) => `https://www.googleapis.com/auth/${scope}`);
  connect('google', `${name}@google.example`, googleScopes);
  connect('microsoft', `${name}@outlook.example`, MICROSOFT_SCOPES);

  const username = `${name}@icloud.example`;
  // Must come before the account is added, which stores the result.
  const caldav = connectSampleAccount(database, username);
  const account = { id: randomUUID(), provider: 'apple', name: username, address: username } as const;
  calendarAccounts.add(userId, { ...account, username, caldav }, { password: SAMPLE_PASSWORD });
  connectZoomAccount(database, userId);
}
