import { useAuthSnapshot } from './useAuthSnapshot';

const EVENTS = ['loggedIn', 'loggedOut'] as const;

/** For requests that a component sends itself. */
export function useAuthToken_PLEASE_DONT_USE_UNLESS_YOU_REALLY_HAVE_TO(): string | null {
  return useAuthSnapshot(EVENTS, (auth) => auth.getAuthToken());
}
