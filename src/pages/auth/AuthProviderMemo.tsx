import { memo, type ReactNode, useEffect, useMemo, useRef, useSyncExternalStore } from 'react';
import { logError } from '../../base/logError';
import type { DesktopAuthPrerender } from '../../bridge/DesktopAuthPrerender';
import { getSystemTimeZone } from '../../i18n/timeZones/getSystemTimeZone';
import { useAnalytics } from '../analytics/AnalyticsProvider';
import { useNow2 } from '../kit/hooks/useNow2';
import { AuthContext, type AuthContextValue } from './AuthContext';
import { AuthPageAdapter } from './AuthPageAdapter';
import { AuthServiceContext } from './useAuthService';

interface AuthProviderProps {
  auth: DesktopAuthPrerender;
  children?: ReactNode;
}

const NO_ANALYTICS = { track() {} };

/** Tells the service the user's time zone after a sign-in and, within a minute, whenever it changes. */
function useTimeZoneUpdates(auth: DesktopAuthPrerender, isLoggedIn: boolean): void {
  const now = useNow2();
  /** The time zone that the service has or is being sent. Null if it has to be sent. */
  const sent = useRef<string | null>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the browser has no event for a new time zone
  useEffect(() => {
    const timeZone = isLoggedIn ? getSystemTimeZone() : null;
    if (timeZone === sent.current) return;
    sent.current = timeZone;
    if (timeZone === null) return;
    auth.updateTimeZone(timeZone).catch((error) => {
      sent.current = null;
      logError(error, 'AuthProvider - updateTimeZone()', 'debug');
    });
  }, [auth, isLoggedIn, now]);
}

/** Provides the session's state and actions (`useAuth`) and the session client (`useAuthService`). */
export const AuthProviderMemo = memo(function AuthProvider({ auth, children }: AuthProviderProps) {
  const analytics = useAnalytics() ?? NO_ANALYTICS;
  const adapter = useMemo(() => new AuthPageAdapter(auth, analytics), [auth, analytics]);
  const state = useSyncExternalStore(adapter.subscribe, adapter.getState);

  useTimeZoneUpdates(auth, state.isLoggedIn);

  const value = useMemo<AuthContextValue>(() => {
    const { userDetails } = state;
    const { completeOnboarding, deleteUser, join, logout, resetStatusError } = adapter;
    const { dismissSessionEndReason } = adapter;
    const { loginWithApple, loginWithFacebook, loginWithGoogle } = adapter;
    const { loginWithEmail, loginWithEmail2fa, preLoginWithEmail2fa } = adapter;
    return {
      ...state,
      auth,
      userEmail: userDetails?.email ?? '',
      userProfileImageUrl: userDetails?.profilePicture || (userDetails?.googleAvatarUrl ?? null),
      isPhoneVerified: state.isLoggedIn && Boolean(userDetails?.verifiedPhoneNumber),
      completeOnboarding,
      deleteUser,
      dismissSessionEndReason,
      join,
      loginWithApple,
      loginWithEmail,
      loginWithEmail2fa,
      loginWithFacebook,
      loginWithGoogle,
      logout,
      preLoginWithEmail2fa,
      resetStatusError,
    };
  }, [adapter, auth, state]);

  return (
    <AuthServiceContext value={auth}>
      <AuthContext value={value}>{children}</AuthContext>
    </AuthServiceContext>
  );
});
