import { AUTH_HEADER } from '../../../model/config/service';
import { serviceUrls } from '../../../model/config/serviceUrls';
import { createMetaHeaders } from '../../../model/http/createAuthHeaders';
import { createHttpError, createHttpErrorWithText } from './createHttpError';
import { fetchWhileReachable } from './fetchWhileReachable';

export type AuthToken = string | null | undefined;

interface RequestOptions {
  baseUrl?: string;
  /** The name of the calling function, used as the prefix of error messages. */
  requestName: string;
  authToken: AuthToken;
  path: string;
  /** Parameters whose value is undefined are omitted. */
  query?: Readonly<Record<string, string | number | boolean | undefined>>;
  signal?: AbortSignal | undefined;
  /** The error message for a missing auth token. */
  missingTokenMessage?: string;
  /** Whether the error message includes the response body. */
  includeBodyInError?: boolean;
}

interface PostRequestOptions extends RequestOptions {
  /** Serialized as JSON. */
  body?: unknown;
}

/** Rejects with an `HttpError` unless the response has a 2xx status. */
export function makePostRequest({ body, ...options }: PostRequestOptions): Promise<Response> {
  return request(options, { method: 'POST', ...(body !== undefined && { body: JSON.stringify(body) }) });
}

/** Rejects with an `HttpError` unless the response has a 2xx status. */
export function makeGetRequest(options: RequestOptions): Promise<Response> {
  return request(options, { method: 'GET' });
}

/** Returns the headers of an authenticated JSON request. */
export function createRequestHeaders(authToken: string): Record<string, string> {
  return {
    'Content-Type': 'application/json; charset=UTF-8',
    [AUTH_HEADER]: authToken,
    ...createMetaHeaders(),
  };
}

async function request(options: RequestOptions, init: RequestInit): Promise<Response> {
  const { baseUrl = serviceUrls.SETTINGS_API_ORIGIN_URL, requestName, authToken, path } = options;
  if (!path.startsWith('/')) throw new Error('path is expected to start with a leading /');
  if (authToken == null)
    throw new Error(`${requestName}(): ${options.missingTokenMessage ?? 'missing auth token'}`);

  const response = await fetchWhileReachable(baseUrl + path + createQuery(options.query), {
    ...init,
    headers: createRequestHeaders(authToken),
    signal: options.signal ?? null,
  });
  if (response.ok) return response;
  throw options.includeBodyInError
    ? await createHttpErrorWithText(response, requestName)
    : await createHttpError(response);
}

function createQuery(query: RequestOptions['query'] = {}): string {
  const parameters = new URLSearchParams();
  for (const [name, value] of Object.entries(query)) {
    if (value !== undefined) parameters.append(name, String(value));
  }
  return parameters.size > 0 ? `?${parameters}` : '';
}
