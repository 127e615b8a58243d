import { HttpError } from '../../../../model/errors/HttpError';
import { VelmoErrorReporter } from '../../../../model/VelmoErrorReporter';
import { ERROR_CALENDAR_TOKEN_REFUSED } from '../../rest/serviceErrorCodes';
import type { CalendarProviderRecord } from '../records/CalendarProviderRecord';
import { fetchSyncHttpCalendarProviderToken } from './calendarProviderRequests';
import { updateProviderAccessToken } from './providerAccessTokens';
import { providerErrorNotifier } from './providerErrorNotifier';

interface RetryOptions {
  readonly providerRecord: CalendarProviderRecord;
  readonly authToken: string | null;
  /** Returns whether the request may be sent again after this error. By default, after any. */
  readonly canRepeat?: (error: unknown) => boolean;
}

/**
 * Runs a request to a calendar provider. If it fails, renews the account's access token and runs the request
 * once more. The request must read its token with `getProviderAccessToken`.
 */
export async function runCalendarRequestWithRetry<Result>(
  request: () => Promise<Result>,
  { providerRecord, authToken, canRepeat = () => true }: RetryOptions,
): Promise<Result> {
  const { id, provider } = providerRecord;
  try {
    return await request();
  } catch (error) {
    // The service signs in to iCloud itself, so there is no token to renew.
    if (provider === 'apple' || !canRepeat(error)) throw createRetryError(error);
  }
  try {
    const { accessToken } = await fetchSyncHttpCalendarProviderToken(authToken, id, provider);
    updateProviderAccessToken(providerRecord, accessToken);
    return await request();
  } catch (error) {
    if (error instanceof HttpError && error.errorCode === ERROR_CALENDAR_TOKEN_REFUSED) {
      providerErrorNotifier.publish({ type: 'token_error', payload: { providerId: id } });
    }
    VelmoErrorReporter.withScope((scope) => {
      scope.setTag('calendar_retry', 'failed_token_refresh');
      VelmoErrorReporter.addBreadcrumb({ type: 'calendar retry', message: 'Failed to refresh token' });
      VelmoErrorReporter.captureException(error);
    });
    throw createRetryError(error);
  }
}

function createRetryError(cause: unknown): Error {
  return new Error('runCalendarRequestWithRetry: retry failed', { cause });
}
