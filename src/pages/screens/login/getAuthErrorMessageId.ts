import type { MessageId } from '../../../i18n/MessageId';
import { AuthStatusCode } from '../../../model/enums/AuthStatusCode';
import { isAuthStatusCodeError } from '../../auth/isAuthStatusCodeError';

/** Messages for the error codes that are specific to one form. */
export type AuthErrorMessages = Partial<Record<AuthStatusCode, MessageId>>;

export function getAuthErrorMessageId(
  status: AuthStatusCode,
  messages: AuthErrorMessages = {},
): MessageId | undefined {
  if (!isAuthStatusCodeError(status)) return undefined;
  if (status === AuthStatusCode.NETWORK_UNAVAILABLE) return '_.auth.errors.networkUnavailable';
  return messages[status] ?? '_.auth.errors.unknown';
}
