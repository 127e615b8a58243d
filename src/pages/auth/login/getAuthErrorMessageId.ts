/*
 * Picks the message for a status, or undefined when the status is no error.
 */
import type { MessageId } from '../../../i18n/MessageId';
import { AuthStatusCode } from '../../../model/enums/AuthStatusCode';
import { isAuthStatusCodeError } from '../isAuthStatusCodeError';

type FormMessages = Partial<Record<AuthStatusCode, MessageId>>;

/** A form names what only it can meet. */
export function getAuthErrorMessageId(
  status: AuthStatusCode,
  messages: FormMessages = {},
): MessageId | undefined {
  if (!isAuthStatusCodeError(status)) return undefined;
  // This comes before the lookup in `messages`, so a form cannot replace the network text.
  if (status === AuthStatusCode.NETWORK_UNAVAILABLE) return '_.auth.errors.networkUnavailable';
  return messages[status] ?? '_.auth.errors.unknown';
}
