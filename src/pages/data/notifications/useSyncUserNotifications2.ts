import { useCallback } from 'react';
import { useSyncUsers } from '../account/useSyncUsers';

/** Returns whether the user has unread notifications, and a function that clears that flag. */
export function useSyncUserNotifications2() {
  const { user, editUser } = useSyncUsers();
  const { id, hasUnreadNotifications } = user;
  const dismissUnreadNotifications = useCallback(() => {
    if (id) editUser(id, { hasUnreadNotifications: false });
  }, [editUser, id]);
  return { hasUnreadNotifications, dismissUnreadNotifications };
}
