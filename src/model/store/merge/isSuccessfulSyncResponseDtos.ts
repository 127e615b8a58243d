import { TYPES } from '../TYPES';
import { SYNC_STATUS_CODE_SUCCESS, type SyncResponseDto } from './SyncResponseDto';

/** Whether an untrusted response contains every record kind with a success status. */
export function isSuccessfulSyncResponseDtos(response: unknown): response is SyncResponseDto {
  const models = (response as Partial<SyncResponseDto> | null | undefined)?.models;
  return Boolean(models) && TYPES.every((kind) => models?.[kind]?.statusCode === SYNC_STATUS_CODE_SUCCESS);
}
