import { AUTH_HEADER } from '../../../model/config/service';
import { serviceUrls } from '../../../model/config/serviceUrls';
import { createMetaHeaders } from '../../../model/http/createAuthHeaders';
import { createHttpError, createHttpErrorWithText } from './createHttpError';

export type AuthToken = string | null | undefined;

interface RequestOptions {
  baseUrl?: string;
  /** The function that asks; errors begin with it. */
  requestName: string;
  authToken: AuthToken;
  path: string;
  /** What is undefined is left out. */
  query?: Readonly<Record<string, string | number | boolean | undefined>>;
  signal?: AbortSignal | undefined;
  /** What is said when there is no token. */
  missingTokenMessage?: string;
  /** Whether the error also tells the text of the service's answer. */
  includeBodyInError?: boolean;
}

interface PostRequestOptions extends RequestOptions {
  /** Anything that JSON can hold. */
  body?: unknown;
}

/** Rejects unless the service accepts. */
export function makePostRequest({ body, ...options }: PostRequestOptions): Promise<Response> {
  return request(options, { method: 'POST', ...(body !== undefined && { body: JSON.stringify(body) }) });
}

/** Rejects unless the service accepts. */
export function makeGetRequest(options: RequestOptions): Promise<Response> {
  return request(options, { method: 'GET' });
}

/** For signed-in users. */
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

  const response = await fetch(baseUrl + path + createQuery(options.query), {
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
