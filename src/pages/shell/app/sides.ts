import { LazyModule } from '../../kit/hooks/LazyModule';

/** The window shows one of the two, and loads no more than that. */
export const signedInSide = new LazyModule(() => import('./AppUserLoggedIn'));
export const signedOutSide = new LazyModule(() => import('../../screens/login/AppLogin'));
