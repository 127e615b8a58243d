import { atom } from 'jotai';
import type { AuthContextValue } from '../../auth/AuthContext';

export type AuthSnapshot = Pick<
  AuthContextValue,
  'isLoggedIn' | 'isNewUser' | 'isPhoneVerified' | 'userDetails' | 'userEmail' | 'userProfileImageUrl'
>;

/** Null until `SyncPageStateWithAuth` has rendered. */
export const authAtom = atom<AuthSnapshot | null>(null);

/** Holds a getter instead of the token, so that the token only reaches windows that actually read it. */
export const authTokenSourceAtom = atom<{ getToken: () => string | null }>({ getToken: () => null });

/** The session as atoms, for use in other selectors. Components use `useAuth`. */
export const authSelectors = {
  authState: authAtom,
  authToken: atom((get) => get(authTokenSourceAtom).getToken()),
  hasAuthToken: atom((get) => get(authAtom)?.isLoggedIn ?? false),
};
