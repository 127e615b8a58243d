import { PromiseStatus } from '../../model/enums/PromiseStatus';
import { useAuthSnapshot } from './useAuthSnapshot';

const EVENTS = ['userDetailsUpdateStatusChange', 'userDetailsUpdate'] as const;
const STATUSES = { idle: PromiseStatus.NONE, loading: PromiseStatus.PENDING, error: PromiseStatus.REJECTED };

/** Returns whether changes to the user's details are being saved or have failed to save. */
export function useAuthUpdateUserDetailsStatus(): PromiseStatus {
  return useAuthSnapshot(EVENTS, (auth) => STATUSES[auth.getUpdateUserDetailsStatus()]);
}

/** Returns whether the service has refused a change to the user's details and the user hasn't dismissed that yet. */
export function useAuthHasRefusedUpdate(): boolean {
  return useAuthSnapshot(EVENTS, (auth) => auth.hasRefusedUserDetailsUpdate());
}
