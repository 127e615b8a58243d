/*
 * Combines the first synced `user` record with an edit function that can change only its
 * `hasUnreadNotifications` field.
 */
import { useCallback } from 'react';
import { UserDetailsSyncRecord } from '../../../model/records/UserDetailsSyncRecord';
import { useSyncQueryAll } from '../store/useSyncQueryAll';
import { useSyncUpdateUsers } from './useSyncUpdateUsers';

/**
 * Shared, so that `user` keeps its identity between renders while there is no record yet.
 */
const EMPTY_USER = UserDetailsSyncRecord.create({ id: '' });

/** Returns the signed-in user's record, or an empty record until it has been synced. */
export function useSyncUsers() {
  const user = useSyncQueryAll('user').list[0] ?? EMPTY_USER;
  const updateUsers = useSyncUpdateUsers();
  const editUser = useCallback(
    (id: string, { hasUnreadNotifications: value }: { hasUnreadNotifications: boolean }) =>
      updateUsers([{ id, key: 'hasUnreadNotifications', value }]),
    [updateUsers],
  );
  return { user, editUser };
}
