import { LazyModule } from '../../kit/hooks/LazyModule';

// The main window shows either the signed-in application or the sign-in screens, and loads only that part.
export const signedInModule = new LazyModule(() => import('./AppUserLoggedIn'), { isOnFirstScreen: true });
export const signedOutModule = new LazyModule(() => import('../../screens/login/AppLogin'), {
  isOnFirstScreen: true,
});
