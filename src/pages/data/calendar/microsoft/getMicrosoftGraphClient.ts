import { getOutsideOrigin } from '../../../../model/config/getOutsideOrigin';
import { fetchUncached } from '../../../kit/utils/fetchUncached';
import { CalendarRequestError } from '../accounts/CalendarRequestError';

const VERSION = 'v1.0';

/** A request to Microsoft Graph. Its methods return the response's JSON, or undefined if it has no body. */
interface GraphRequest {
  get<Body>(): Promise<Body>;
  post<Body>(body: object): Promise<Body>;
  patch<Body>(body: object): Promise<Body>;
  delete(): Promise<void>;
}

export interface MicrosoftGraphClient {
  /** Takes a path such as "/me/events", or one of the complete URLs that Graph returns for further pages. */
  api(path: string): GraphRequest;
}

function getUrl(path: string): string {
  const origin = getOutsideOrigin('microsoft-graph');
  const url = path.startsWith('/') ? `${origin}/${VERSION}${path}` : path;
  // The next page's URL comes from a response. The token must not be sent anywhere else.
  if (!url.startsWith(`${origin}/`)) throw new Error('The URL does not belong to Microsoft Graph');
  return url;
}

/** Creates a client that always sends the given token. Renewing it is up to the caller. */
export function getMicrosoftGraphClient(accessToken: string, signal?: AbortSignal): MicrosoftGraphClient {
  async function send(method: string, path: string, body?: object) {
    const response = await fetchUncached(getUrl(path), {
      method,
      headers: {
        Authorization: `Bearer ${accessToken}`,
        Accept: 'application/json',
        'Content-Type': 'application/json',
      },
      signal: signal ?? null,
      ...(body && { body: JSON.stringify(body) }),
    });
    if (!response.ok) {
      throw new CalendarRequestError(`Microsoft Graph responded with ${response.status}`, response.status);
    }
    const text = await response.text();
    return text ? JSON.parse(text) : undefined;
  }

  return {
    api: (path) => ({
      get: () => send('GET', path),
      post: (body) => send('POST', path, body),
      patch: (body) => send('PATCH', path, body),
      delete: () => send('DELETE', path),
    }),
  };
}
