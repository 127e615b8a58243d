import { pick } from 'es-toolkit';
import { z } from 'zod';
import { ErrorCode } from '../../http/ErrorCode';
import { ServiceError } from '../../http/ServiceError';
import { id } from '../../kinds/RecordKind';
import { GOOGLE_USER } from '../../outside/googleSignInRoutes';
import { MICROSOFT_USER } from '../../outside/microsoftSignInRoutes';
import { OpenIdIssuer } from '../../outside/OpenIdIssuer';
import type { Service } from '../../Service';
import { connectAppleAccount } from '../caldav/openCalendarServer';
import type { CalendarAccount } from './CalendarAccounts';

const PATH = '/me/calendar_providers';

const Connection = z.object({
  id,
  type: z.enum(['google', 'microsoft']),
  name: z.string(),
  code: z.string(),
  redirectUri: z.string().optional(),
  codeVerifier: z.string().optional(),
});

const AppleConnection = z.object({
  id,
  name: z.string(),
  username: z.string().trim().min(1),
  password: z.string().trim().min(1),
});

const Update = z.object({
  id,
  name: z.string().optional(),
  config: z
    .object({ disabledCalendars: z.array(z.string()).optional(), showBirthdays: z.boolean().optional() })
    .optional(),
});

/** Routes for the calendar accounts that a user has connected. */
export function addCalendarAccountRoutes(service: Service): void {
  const { routes, calendarAccounts: accounts } = service;
  const providers = {
    google: { issuer: new OpenIdIssuer(service, 'google-oidc'), address: GOOGLE_USER.email },
    microsoft: { issuer: new OpenIdIssuer(service, 'microsoft-oidc'), address: MICROSOFT_USER.email },
  };

  /** Never includes a password or a refresh token. */
  function toResponse(account: CalendarAccount) {
    const { id, provider, name, username, config } = account;
    const access = provider === 'apple' ? { username } : pick(accounts.getSecrets(account), ['accessToken']);
    return { id, provider, name, ...access, ...(config && { config }) };
  }

  routes.signedIn('GET', PATH, z.object({}), (_, __, { user }) => accounts.list(user).map(toResponse));

  routes.signedIn('POST', `${PATH}/connect`, Connection, (connection, _, { user }) => {
    const { id, type: provider, name } = connection;
    const existing = accounts.find(user, id);
    // The client repeats the request if the response was lost, but the code is good only once.
    if (existing) return toResponse(existing);
    const { issuer, address } = providers[provider];
    const tokens = issuer.exchangeCode(connection, address);
    if (!tokens) throw new ServiceError(400, 'The authorization code is invalid');
    const secrets = { accessToken: tokens.access_token, refreshToken: tokens.refresh_token };
    return toResponse(accounts.add(user, { id, provider, name, address }, secrets));
  });

  routes.open('POST', `${PATH}/connect_apple`, AppleConnection, async (connection, context) => {
    const { user } = routes.callerOf(context);
    const { id, name, username, password } = connection;
    const address = username.toLowerCase();
    const account = { id, name, provider: 'apple', address, username } as const;
    const existing = accounts.find(user, id);
    if (existing) return toResponse(existing);
    accounts.assertNew(user, account);
    const caldav = await connectAppleAccount(service, { username, password });
    // The client may have repeated its request meanwhile.
    const connected = accounts.find(user, id);
    return toResponse(connected ?? accounts.add(user, { ...account, caldav }, { password }));
  });

  routes.signedIn('POST', `${PATH}/update`, Update, ({ id, name, config }, _, { user }) => {
    const account = accounts.get(user, id);
    const updated = { ...account, ...(name !== undefined && { name }), ...(config && { config }) };
    accounts.save(user, updated);
    return toResponse(updated);
  });

  routes.signedIn('POST', `${PATH}/token`, z.object({ id }), ({ id }, _, { user }) => {
    const account = accounts.get(user, id);
    if (account.provider === 'apple') throw new ServiceError(400, 'An Apple account has no access token');
    const { refreshToken = '' } = accounts.getSecrets(account);
    const token = providers[account.provider].issuer.refresh(refreshToken);
    if (!token) {
      const message = 'The user has withdrawn the access to this calendar account';
      throw new ServiceError(403, message, ErrorCode.CALENDAR_ACCESS_WITHDRAWN);
    }
    accounts.setSecrets(user, account, { refreshToken, accessToken: token.access_token });
    return { accessToken: token.access_token };
  });

  routes.signedIn('POST', `${PATH}/disconnect`, z.object({ id }), ({ id }, _, { user }) => {
    const account = accounts.find(user, id);
    if (!account) return;
    const { refreshToken } = accounts.getSecrets(account);
    if (account.provider !== 'apple' && refreshToken) providers[account.provider].issuer.revoke(refreshToken);
    accounts.remove(id);
  });
}
