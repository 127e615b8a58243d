import { AuthStatusCode } from '../../model/enums/AuthStatusCode';
import { VelmoAuthError } from '../../model/errors/VelmoAuthError';
import type { SignInProviders } from './AuthDesktop';

async function refuse(): Promise<never> {
  throw new VelmoAuthError(AuthStatusCode.THIRD_PARTY_ERROR, "This sign-in isn't available on this system");
}

/**
 * Outside sign-ins come back through an address scheme that the system hands to the application; a system that
 * can't do so offers none.
 */
export const unavailableProviders: SignInProviders = {
  signInWithFacebook: refuse,
  signInWithGoogle: refuse,
  signOutOfGoogle: async () => {},
};
