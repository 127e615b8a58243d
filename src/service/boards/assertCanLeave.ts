import { ErrorCode } from '../http/ErrorCode';
import { ServiceError } from '../http/ServiceError';
import { isRemoved, type StoredRecord } from '../storage/RecordChanges';
import { isOnlyAdmin, membersOf } from './members';

/** What a person leaves must not stay behind with nobody to look after it. */
export function assertCanLeave(user: string, left: readonly StoredRecord[]): void {
  for (const record of left) {
    if (isRemoved(record)) continue;
    if (record.kind === 'groceryBoard') {
      if (Object.keys(membersOf(record.data)).length === 1) {
        throw new ServiceError(400, 'The only member of a grocery board', ErrorCode.ONLY_BOARD_MEMBER);
      }
    } else if (isOnlyAdmin(record.data, user)) {
      const code = record.kind === 'space' ? ErrorCode.ONLY_SPACE_ADMIN : ErrorCode.ONLY_BOARD_ADMIN;
      throw new ServiceError(
        400,
        `The only admin of a ${record.kind === 'space' ? 'workspace' : 'board'}`,
        code,
      );
    }
  }
}
