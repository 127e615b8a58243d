import { PromiseStatus } from '../../model/enums/PromiseStatus';
import { useAuthSnapshot } from './useAuthSnapshot';

const EVENTS = ['userDetailsUpdateStatusChange', 'userDetailsUpdate'] as const;
const STATUSES = { idle: PromiseStatus.NONE, loading: PromiseStatus.PENDING, error: PromiseStatus.REJECTED };

/** Whether changes of the user's details are on their way to the service, or have failed to get there. */
export function useAuthUpdateUserDetailsStatus(): PromiseStatus {
  return useAuthSnapshot(EVENTS, (auth) => STATUSES[auth.getUpdateUserDetailsStatus()]);
}
