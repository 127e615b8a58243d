/*
 * Carries the session from React context into jotai atoms, where other selectors can read it. The
 * first render fills the atoms directly, and layout effects pass on later changes, because
 * hydration sets an atom only once per store.
 */
import { useSetAtom } from 'jotai';
import { useHydrateAtoms } from 'jotai/utils';
import { type ReactNode, useLayoutEffect, useMemo } from 'react';
import { useAuth } from '../../auth/useAuth';
import { useAuthTokenGetter_PLEASE_DONT_USE_UNLESS_YOU_REALLY_HAVE_TO } from '../../auth/useAuthTokenGetter_PLEASE_DONT_USE_UNLESS_YOU_REALLY_HAVE_TO';
import { authAtom, authTokenSourceAtom } from './authSelectors';

/** Copies the session into the atoms behind `authSelectors`. */
export function SyncPageStateWithAuth({ children }: { children?: ReactNode }) {
  const { isLoggedIn, isNewUser, isPhoneVerified, userDetails, userEmail, userProfileImageUrl } = useAuth();
  // Keeps its identity while the fields are unchanged, so that other renders don't notify the
  // atom's readers.
  const state = useMemo(
    () => ({ isLoggedIn, isNewUser, isPhoneVerified, userDetails, userEmail, userProfileImageUrl }),
    [isLoggedIn, isNewUser, isPhoneVerified, userDetails, userEmail, userProfileImageUrl],
  );
  const getToken = useAuthTokenGetter_PLEASE_DONT_USE_UNLESS_YOU_REALLY_HAVE_TO();
  // Hydrate during render, because the children read the atoms before any effect has run.
  useHydrateAtoms([
    [authAtom, state],
    [authTokenSourceAtom, { getToken }],
  ]);

  const setState = useSetAtom(authAtom);
  const setTokenSource = useSetAtom(authTokenSourceAtom);
  useLayoutEffect(() => setState(state), [setState, state]);
  // The new getter after a sign-in or sign-out makes a new source object, and that makes the
  // derived token atom read again.
  useLayoutEffect(() => setTokenSource({ getToken }), [setTokenSource, getToken]);
  return children;
}
