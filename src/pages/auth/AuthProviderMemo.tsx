import { memo, type ReactNode, useEffect, useMemo, useSyncExternalStore } from 'react';
import { logErrorBound } from '../../base/logError';
import type { DesktopAuthPrerender } from '../../bridge/DesktopAuthPrerender';
import { useAnalytics } from '../analytics/AnalyticsProvider';
import { AuthContext, type AuthContextValue } from './AuthContext';
import { AuthPageAdapter } from './AuthPageAdapter';
import { AuthServiceContext } from './useAuthService';

interface AuthProviderProps {
  auth: DesktopAuthPrerender;
  children?: ReactNode;
}

const NO_ANALYTICS = { track() {} };

/** Provides the session's state and actions (`useAuth`) and the session client (`useAuthService`). */
export const AuthProviderMemo = memo(function AuthProvider({ auth, children }: AuthProviderProps) {
  const analytics = useAnalytics() ?? NO_ANALYTICS;
  const adapter = useMemo(() => new AuthPageAdapter(auth, analytics), [auth, analytics]);
  const state = useSyncExternalStore(adapter.subscribe, adapter.getState);

  const { isLoggedIn } = state;
  useEffect(() => {
    if (isLoggedIn) auth.updateTimeZone().catch(logErrorBound('AuthProvider - updateTimeZone()', 'debug'));
  }, [auth, isLoggedIn]);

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
