import { createContext, useContext } from 'react';
import type { DesktopAuthPrerender } from '../../bridge/DesktopAuthPrerender';

export const AuthServiceContext = createContext<DesktopAuthPrerender | null>(null);

/** Returns the page's session client. Unlike `useAuth`, it does not re-render when the session changes. */
export function useAuthService(): DesktopAuthPrerender {
  const auth = useContext(AuthServiceContext);
  if (!auth) throw new Error('useAuthService(): there is no AuthProvider above this component');
  return auth;
}
