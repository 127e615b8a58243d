import { useAuthSnapshot } from './useAuthSnapshot';

const EVENTS = ['loggedIn', 'loggedOut'] as const;

/** Only for components that must build a request themselves. Prefer `useServiceRequest`. */
export function useAuthToken_PLEASE_DONT_USE_UNLESS_YOU_REALLY_HAVE_TO(): string | null {
  return useAuthSnapshot(EVENTS, (auth) => auth.getAuthToken());
}
