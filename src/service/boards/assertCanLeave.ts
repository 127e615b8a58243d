import { ErrorCode } from '../http/ErrorCode';
import { ServiceError } from '../http/ServiceError';
import { isRemoved, type StoredRecord } from '../storage/RecordChanges';
import { isOnlyAdmin, membersOf } from './members';

/**
 * Throws if the user is the only admin of one of the workspaces or boards, or the only member of one of the
 * grocery boards. Archived boards are ignored.
 */
export function assertCanLeave(user: string, memberships: readonly StoredRecord[]): void {
  for (const record of memberships) {
    if (isRemoved(record)) continue;
    if (record.kind === 'groceryBoard') {
      const members = Object.keys(membersOf(record.data));
      if (members.length === 1 && members[0] === user) {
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
