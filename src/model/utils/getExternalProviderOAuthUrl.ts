import type { ExternalProvider } from '../config/EXTERNAL_PROVIDERS';
import { getOutsideOrigin } from '../config/getOutsideOrigin';
import { serviceUrls } from '../config/serviceUrls';

// These values are placeholders in the correct format.
const TRELLO_KEY = '0'.repeat(32);
const ASANA_CLIENT_ID = '0'.repeat(16);
const CLICKUP_CLIENT_ID = '0'.repeat(32);
const MONDAY_CLIENT_ID = '0'.repeat(32);
const TODOIST_CLIENT_ID = '0'.repeat(32);
const JIRA_CLIENT_ID = '0'.repeat(32);

const MONDAY_AUTHORIZE_PATH = '/oauth2/authorize';

/** Returns the page on which an administrator adds the application to a monday.com account. */
export function getMondayInstallUrl(): string {
  const query = new URLSearchParams({ client_id: MONDAY_CLIENT_ID, response_type: 'install' });
  return `${getOutsideOrigin('monday')}${MONDAY_AUTHORIZE_PATH}?${query}`;
}

type Query = Readonly<Record<string, string>>;

/** The path and query of each provider's authorization page. The provider passes `state` back to the service. */
const PAGES: Readonly<Record<ExternalProvider, (redirectUri: string, state: string) => [string, Query]>> = {
  trello: (redirectUri, state) => [
    '/1/authorize',
    {
      scope: 'read',
      expiration: 'never',
      name: 'Velmo',
      key: TRELLO_KEY,
      response_type: 'fragment',
      // Trello has no `state` parameter, so the state is added to the return URL.
      return_url: `${redirectUri}?${new URLSearchParams({ state })}`,
    },
  ],
  asana: (redirect_uri, state) => [
    '/-/oauth_authorize',
    { response_type: 'code', client_id: ASANA_CLIENT_ID, redirect_uri, state },
  ],
  clickup: (redirect_uri, state) => ['/api', { client_id: CLICKUP_CLIENT_ID, redirect_uri, state }],
  monday: (redirect_uri, state) => [
    MONDAY_AUTHORIZE_PATH,
    { client_id: MONDAY_CLIENT_ID, redirect_uri, state },
  ],
  todoist: (_redirectUri, state) => [
    '/oauth/authorize',
    { client_id: TODOIST_CLIENT_ID, scope: 'data:read', state },
  ],
  jira: (redirect_uri, state) => [
    '/authorize',
    {
      audience: 'api.atlassian.com',
      client_id: JIRA_CLIENT_ID,
      scope: 'read:jira-work read:jira-user read:me offline_access',
      redirect_uri,
      response_type: 'code',
      prompt: 'consent',
      state,
    },
  ],
};

/** Returns the URL of a provider's consent page. `taskId` identifies the import or connection. */
export function getExternalProviderOAuthUrl(provider: ExternalProvider, taskId: string): string {
  const redirectUri = `${serviceUrls.TEAMS_INTEGRATION_API_URL}/auth/redirect/${provider}`;
  const [path, query] = PAGES[provider](redirectUri, taskId);
  // Not every provider decodes "+" as a space.
  const text = new URLSearchParams(query).toString().replaceAll('+', '%20');
  return `${getOutsideOrigin(provider)}${path}?${text}`;
}
