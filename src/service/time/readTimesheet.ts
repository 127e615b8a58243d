import { createMember } from '../boards/members';
import type { RecordChanges } from '../storage/RecordChanges';
import type { TimeEntry } from './TimeLog';

/** Builds the response for a list of time entries, with the profile of each user in it. */
export function readTimesheet(changes: RecordChanges, trackers: readonly TimeEntry[]): object {
  const users = [...new Set(trackers.map(({ publicUserId }) => publicUserId))];
  const userInfo = users.map((user) => {
    const { publicUserId, name, email, profilePicture } = createMember(changes, user, '');
    return [user, { publicUserId, name, email, profilePicture }];
  });
  return { trackers, userInfo: Object.fromEntries(userInfo) };
}
