import { useCallback } from 'react';
import { UserDetailsSyncRecord } from '../../../model/records/UserDetailsSyncRecord';
import { useSyncQueryAll } from '../store/useSyncQueryAll';
import { useSyncUpdateUsers } from './useSyncUpdateUsers';

const NOBODY = UserDetailsSyncRecord.create({ id: '' });

/** The signed-in user's record; an empty one until it has arrived. */
export function useSyncUsers() {
  const user = useSyncQueryAll('user').list[0] ?? NOBODY;
  const updateUsers = useSyncUpdateUsers();
  const editUser = useCallback(
    (id: string, { hasUnreadNotifications: value }: { hasUnreadNotifications: boolean }) =>
      updateUsers([{ id, key: 'hasUnreadNotifications', value }]),
    [updateUsers],
  );
  return { user, editUser };
}
