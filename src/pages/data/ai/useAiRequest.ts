import { useI18n } from '../../../i18n/useI18n';
import type { AuthToken } from '../rest/makeRequest';
import { useServiceRequest } from '../rest/useServiceRequest';

/**
 * Binds one of the functions in `aiRequests.ts` to the auth token and the user's language. Ask for consent before
 * calling the result.
 */
export function useAiRequest<Values extends { readonly language: string }, Result>(
  request: (authToken: AuthToken, values: Values, signal?: AbortSignal) => Promise<Result>,
): (values: Omit<Values, 'language'>, signal: AbortSignal) => Promise<Result> {
  const language = useI18n().locale;
  const send = useServiceRequest(request);
  return (values, signal) => send({ ...values, language } as Values, signal);
}
