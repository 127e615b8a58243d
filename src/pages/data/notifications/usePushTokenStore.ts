/*
 * Registers this device for pushes while a user is signed in, and merges the token it receives
 * into that user's stored list. Writing happens only if the token is new to the list, so a normal
 * start leaves the settings untouched.
 */
import { useEffect } from 'react';
import type { VelmoDesktopBridge } from '../../../bridge/createVelmoDesktopBridge';
import { VelmoErrorReporter } from '../../../model/VelmoErrorReporter';
import { useAuthSnapshot } from '../../auth/useAuthSnapshot';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { useFcmTokens } from '../settings/userSettingsKeys';

const MAX_DEVICE_TOKENS = 5;
const EVENTS = ['loggedIn', 'loggedOut'] as const;

/** Adds this device's push token to the settings of the signed-in user, where the service looks for it. */
export function usePushTokenStore(manager: VelmoDesktopBridge['notificationManager']): void {
  const isLoggedIn = useAuthSnapshot(EVENTS, (auth) => auth.isLoggedIn());
  const [tokens, setTokens] = useFcmTokens();
  // Being stable, this callback sees the current `tokens` without being a reason for the effect to
  // register again when they change.
  const addToken = useStableCallback((token: string) => {
    // Empty entries are removed before the limit is applied, so they take no place from real
    // tokens.
    if (!tokens.includes(token)) setTokens([...tokens.filter(Boolean), token].slice(-MAX_DEVICE_TOKENS));
  });
  useEffect(() => {
    if (!isLoggedIn) return;
    // The registration can't be cancelled. This flag keeps a token that arrives after sign-out
    // from being written.
    let isCancelled = false;
    manager
      .registerFcmPushReceiver()
      .then(({ token }) => {
        if (!isCancelled) addToken(token);
      })
      .catch((error) => VelmoErrorReporter.captureException(error));
    return () => {
      isCancelled = true;
    };
  }, [isLoggedIn, manager, addToken]);
}
