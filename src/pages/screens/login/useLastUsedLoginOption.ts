import { useEffect, useRef, useState } from 'react';
import { AUTH_OPTION_LAST_USED_LS_KEY } from '../../../model/config/storageKeys';
import { useAuthService } from '../../auth/useAuthService';

export type LoginOption = 'email' | 'google' | 'facebook' | 'apple';

/**
 * Tracks the sign-in method last used on this device. A method is saved once sign-in succeeds, unless
 * `saveImmediately` is set.
 */
export function useLastUsedLoginOption() {
  const auth = useAuthService();
  const [lastUsed] = useState(() => localStorage.getItem(AUTH_OPTION_LAST_USED_LS_KEY));
  const pending = useRef<LoginOption>(null);

  useEffect(
    () =>
      auth.subscribe('loggedIn', () => {
        if (pending.current) localStorage.setItem(AUTH_OPTION_LAST_USED_LS_KEY, pending.current);
      }),
    [auth],
  );

  const recordLoginOption = (option: LoginOption, { saveImmediately = false } = {}) => {
    pending.current = option;
    if (saveImmediately) localStorage.setItem(AUTH_OPTION_LAST_USED_LS_KEY, option);
  };
  return { lastUsed, recordLoginOption };
}
