import { createVelmoAuthErrorByStatus } from './createVelmoAuthErrorByStatus';

/** In milliseconds. Start-up and the sign-in screens wait for these requests, so they must not hang. */
const RESPONSE_TIMEOUT = 30_000;

interface AuthRequest {
  method?: string;
  headers: Record<string, string>;
  body?: string;
}

/** Throws if a successful response is a web page. A public network sends its sign-in page instead of any response. */
async function readBody(response: Response): Promise<unknown> {
  const text = await response.text();
  try {
    return text === '' ? undefined : JSON.parse(text);
  } catch (error) {
    if (response.ok && !response.headers.get('Content-Type')?.startsWith('text/plain')) throw error;
    return text;
  }
}

/** Sends an auth request. Every failure is thrown as a `VelmoAuthError`. */
export async function fetchAuth<T = unknown>(url: string, request: AuthRequest): Promise<T> {
  let response: Response;
  let body: unknown;
  try {
    response = await fetch(url, { ...request, signal: AbortSignal.timeout(RESPONSE_TIMEOUT) });
    body = await readBody(response);
  } catch {
    throw createVelmoAuthErrorByStatus();
  }
  if (!response.ok) throw createVelmoAuthErrorByStatus(response.status, body);
  return body as T;
}
