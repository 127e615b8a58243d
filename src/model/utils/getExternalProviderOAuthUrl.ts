import type { ExternalProvider } from '../config/EXTERNAL_PROVIDERS';
import { serviceUrls } from '../config/serviceUrls';

// These values are placeholders in the correct format.
const TRELLO_KEY = '0'.repeat(32);
const ASANA_CLIENT_ID = '0'.repeat(16);
const CLICKUP_CLIENT_ID = '0'.repeat(32);
const MONDAY_CLIENT_ID = '0'.repeat(32);
const TODOIST_CLIENT_ID = '0'.repeat(32);
const JIRA_CLIENT_ID = '0'.repeat(32);

const MONDAY_AUTHORIZE_URL = 'https://auth.monday.com/oauth2/authorize';

export const MONDAY_INSTALL_URL = `${MONDAY_AUTHORIZE_URL}?client_id=${MONDAY_CLIENT_ID}&response_type=install`;

type Query = Readonly<Record<string, string>>;

/** Each provider's authorization URL and query. The provider passes `state` back to the service. */
const PAGES: Readonly<Record<ExternalProvider, (redirectUri: string, state: string) => [string, Query]>> = {
  trello: (redirectUri, state) => [
    'https://trello.com/1/authorize',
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
    'https://app.asana.com/-/oauth_authorize',
    { response_type: 'code', client_id: ASANA_CLIENT_ID, redirect_uri, state },
  ],
  clickup: (redirect_uri, state) => [
    'https://app.clickup.com/api',
    { client_id: CLICKUP_CLIENT_ID, redirect_uri, state },
  ],
  monday: (redirect_uri, state) => [
    MONDAY_AUTHORIZE_URL,
    { client_id: MONDAY_CLIENT_ID, redirect_uri, state },
  ],
  todoist: (_redirectUri, state) => [
    'https://todoist.com/oauth/authorize',
    { client_id: TODOIST_CLIENT_ID, scope: 'data:read', state },
  ],
  jira: (redirect_uri, state) => [
    'https://auth.atlassian.com/authorize',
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
  const [url, query] = PAGES[provider](redirectUri, taskId);
  // Not every provider decodes "+" as a space.
  return `${url}?${new URLSearchParams(query).toString().replaceAll('+', '%20')}`;
}
