import { atom } from 'jotai';
import type { AuthContextValue } from '../../auth/AuthContext';

export type AuthSnapshot = Pick<
  AuthContextValue,
  'isLoggedIn' | 'isNewUser' | 'isPhoneVerified' | 'userDetails' | 'userEmail' | 'userProfileImageUrl'
>;

/** Null until it has been taken over. */
export const authAtom = atom<AuthSnapshot | null>(null);

const authToken = atom<string | null>(null);

/** The session as cells of the page's state. */
export const authSelectors = {
  authState: authAtom,
  authToken,
  hasAuthToken: atom((get) => get(authToken) !== null),
};
