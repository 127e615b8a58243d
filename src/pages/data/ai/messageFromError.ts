import type { MessageId } from '../../../i18n/MessageId';
import { isHttpError } from '../rest/createHttpError';
import { isConnectionError } from '../rest/RequestErrorMessage';
import { ERROR_AI_MODERATION_VIOLATION } from '../rest/serviceErrorCodes';

/** Explains why an AI assistant has no result. Pass null if the request succeeded but found nothing. */
export function messageFromError(error: unknown): MessageId {
  if (error == null) return '_.ai.errors.empty';
  if (isConnectionError(error)) return '_.errors.offline';
  if (!isHttpError(error)) return '_.ai.errors.unknown';
  if (error.status === 429) return '_.ai.errors.rateLimit';
  return error.errorCode === ERROR_AI_MODERATION_VIOLATION ? '_.ai.errors.moderation' : '_.ai.errors.unknown';
}
