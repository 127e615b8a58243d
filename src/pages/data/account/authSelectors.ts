import { atom } from 'jotai';
import type { AuthContextValue } from '../../auth/AuthContext';

export type AuthSnapshot = Pick<
  AuthContextValue,
  'isLoggedIn' | 'isNewUser' | 'isPhoneVerified' | 'userDetails' | 'userEmail' | 'userProfileImageUrl'
>;

/** Null until it has been taken over. */
export const authAtom = atom<AuthSnapshot | null>(null);

/** Asked only when a screen reads the token, so that other windows never get it. */
export const authTokenSourceAtom = atom<{ getToken: () => string | null }>({ getToken: () => null });

/** The session as cells of the page's state. */
export const authSelectors = {
  authState: authAtom,
  authToken: atom((get) => get(authTokenSourceAtom).getToken()),
  hasAuthToken: atom((get) => get(authAtom)?.isLoggedIn ?? false),
};
