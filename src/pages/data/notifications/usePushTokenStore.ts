import { useEffect } from 'react';
import type { VelmoDesktopBridge } from '../../../bridge/createVelmoDesktopBridge';
import { VelmoErrorReporter } from '../../../model/VelmoErrorReporter';
import { useAuthService } from '../../auth/useAuthService';
import { useAuthSnapshot } from '../../auth/useAuthSnapshot';
import { readUserSettings } from '../settings/UserSettings';
import { useUpdateUserSettings } from '../settings/useUpdateUserSettings';

const MAX_DEVICE_TOKENS = 5;
const EVENTS = ['loggedIn', 'loggedOut'] as const;

/** Adds this device's push token to the settings of the signed-in user, where the service looks for it. */
export function usePushTokenStore(manager: VelmoDesktopBridge['notificationManager']): void {
  const auth = useAuthService();
  const isLoggedIn = useAuthSnapshot(EVENTS, () => auth.isLoggedIn());
  const updateUserSettings = useUpdateUserSettings();
  useEffect(() => {
    if (!isLoggedIn) return;
    let isCancelled = false;
    manager
      .registerFcmPushReceiver()
      .then(({ token }) => {
        if (isCancelled) return;
        const { fcmTokens } = readUserSettings(auth.getUserDetails());
        if (fcmTokens.includes(token)) return;
        updateUserSettings('fcmTokens', [...fcmTokens.filter(Boolean), token].slice(-MAX_DEVICE_TOKENS));
      })
      .catch((error) => VelmoErrorReporter.captureException(error));
    return () => {
      isCancelled = true;
    };
  }, [auth, isLoggedIn, manager, updateUserSettings]);
}
