import { HttpError } from '../../../model/errors/HttpError';

type Payload = Readonly<Record<string, unknown>>;

export function isHttpError(value: unknown): value is HttpError {
  return value instanceof HttpError;
}

/** Builds an `HttpError` from a response. Rejects if the response claims to be JSON but cannot be parsed. */
export async function createHttpError(response: Response, message?: string): Promise<HttpError> {
  if (!isJson(response)) return new HttpError(response, 0, message);
  const payload: Payload | null = await response.json();
  return new HttpError(response, getErrorCode(payload), message, payload ?? undefined);
}

/** Builds an `HttpError` whose message includes the response body. */
export async function createHttpErrorWithText(response: Response, requestName: string): Promise<HttpError> {
  const text = await response.text();
  const payload = isJson(response) ? parseObject(text) : undefined;
  const message = `${requestName}(): ${response.status} - ${text}`;
  return new HttpError(response, getErrorCode(payload), message, payload);
}

function isJson(response: Response): boolean {
  return response.headers.get('Content-Type')?.includes('application/json') ?? false;
}

function getErrorCode(payload: Payload | null | undefined): number {
  return typeof payload?.error_code === 'number' ? payload.error_code : 0;
}

function parseObject(text: string): Payload | undefined {
  try {
    return JSON.parse(text) ?? undefined;
  } catch {
    return undefined;
  }
}
