/*
 * Defines what components receive from the session: its state, the adapter's actions without
 * `subscribe` and `getState`, and a few values derived from the user's details.
 */
import { createContext } from 'react';
import type { DesktopAuthPrerender } from '../../bridge/DesktopAuthPrerender';
import type { AuthPageAdapter, AuthState } from './AuthPageAdapter';

type AuthActions = Pick<
  AuthPageAdapter,
  | 'completeOnboarding'
  | 'deleteUser'
  | 'dismissSessionEndReason'
  | 'join'
  | 'loginWithApple'
  | 'loginWithEmail'
  | 'loginWithEmail2fa'
  | 'loginWithFacebook'
  | 'loginWithGoogle'
  | 'logout'
  | 'preLoginWithEmail2fa'
  | 'resetStatusError'
>;

export interface AuthContextValue extends AuthState, AuthActions {
  auth: DesktopAuthPrerender;
  /** An empty string until the user's details are loaded. */
  userEmail: string;
  userProfileImageUrl: string | null;
  /**
   * False whenever nobody is signed in.
   */
  isPhoneVerified: boolean;
}

/**
 * The null default lets a consumer detect that no provider is above it.
 */
export const AuthContext = createContext<AuthContextValue | null>(null);
