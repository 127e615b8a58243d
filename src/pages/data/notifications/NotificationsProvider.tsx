import { createContext, type ReactNode, useContext, useEffect } from 'react';
import type { VelmoDesktopBridge } from '../../../bridge/createVelmoDesktopBridge';
import { USER_SETTINGS_NOTIFICATION_ENABLED_USS } from '../../../model/config/storageKeys';
import { useUserSessionStorageBooleanKey } from '../settings/useUserSessionStorageBooleanKey';
import { usePushTokenStore } from './usePushTokenStore';

interface NotificationsProviderProps {
  manager: VelmoDesktopBridge['notificationManager'];
  children?: ReactNode;
}

const NotificationsContext = createContext<
  [isEnabled: boolean, setEnabled: (isEnabled: boolean) => void] | null
>(null);

/** Applies the user's notification switch to the main process, and registers this device for pushes. */
export function NotificationsProvider({ manager, children }: NotificationsProviderProps) {
  const state = useUserSessionStorageBooleanKey(USER_SETTINGS_NOTIFICATION_ENABLED_USS, true);
  const [isEnabled] = state;
  // This also unmutes, because the stored choice is removed at sign-out and must not hold for the next user.
  useEffect(() => {
    if (isEnabled && manager.isMuted()) manager.unmute();
    else if (!isEnabled && !manager.isMuted()) manager.mute();
  }, [isEnabled, manager]);
  usePushTokenStore(manager);
  return <NotificationsContext value={state}>{children}</NotificationsContext>;
}

/** Like `useState`, for whether this computer shows the user's notifications. */
export function useNotificationsEnabled() {
  const state = useContext(NotificationsContext);
  if (!state) throw new Error('useNotificationsEnabled(): must be called inside a NotificationsProvider');
  return state;
}
