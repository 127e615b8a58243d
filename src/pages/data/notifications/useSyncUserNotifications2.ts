import { useCallback } from 'react';
import { useSyncUsers } from '../account/useSyncUsers';

/** Whether there is news for the user. */
export function useSyncUserNotifications2() {
  const { user, editUser } = useSyncUsers();
  const { id, hasUnreadNotifications } = user;
  const dismissUnreadNotifications = useCallback(() => {
    if (id) editUser(id, { hasUnreadNotifications: false });
  }, [editUser, id]);
  return { hasUnreadNotifications, dismissUnreadNotifications };
}
