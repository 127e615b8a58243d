import { createMember } from '../boards/members';
import type { RecordChanges } from '../storage/RecordChanges';
import type { TimeEntry } from './TimeLog';

/** Time entries with who they belong to, as clients show them. */
export function readTimesheet(changes: RecordChanges, trackers: readonly TimeEntry[]): object {
  const users = [...new Set(trackers.map(({ publicUserId }) => publicUserId))];
  const userInfo = users.map((user) => {
    const { publicUserId, name, email, profilePicture } = createMember(changes, user, '');
    return [user, { publicUserId, name, email, profilePicture }];
  });
  return { trackers, userInfo: Object.fromEntries(userInfo) };
}
