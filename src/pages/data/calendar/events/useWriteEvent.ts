import { delay } from 'es-toolkit';
import { useSetAtom } from 'jotai';
import { useMemo } from 'react';
import { useAuthService } from '../../../auth/useAuthService';
import { useAuthTokenGetter_PLEASE_DONT_USE_UNLESS_YOU_REALLY_HAVE_TO } from '../../../auth/useAuthTokenGetter_PLEASE_DONT_USE_UNLESS_YOU_REALLY_HAVE_TO';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { UserAbortError } from '../../integrations/zoomConnection';
import { useUserSessionStorage } from '../../settings/useUserSessionStorageValue';
import { getStatusCode, isUnreachable } from '../accounts/CalendarRequestError';
import { useCalendarsMachine } from '../accounts/CalendarsMachineContext';
import type { CalendarProviderRecord } from '../records/CalendarProviderRecord';
import { getEventChangesAtom, OWN_CHANGE_TIME } from './EventChanges';
import { EventOperations } from './EventOperations';
import { type EventWriteCall, type PendingEventWrite, PendingEventWrites } from './PendingEventWrites';
import { repeatUntilReachable } from './repeatUntilReachable';
import { WriteProgress } from './WriteProgress';

/** In milliseconds. A page that is being closed rejects its requests before it ends. */
const CLOSING_TIME = 1000;

/** Returns the event that a call changes or creates. */
export function getTarget(call: EventWriteCall) {
  if (call[0] !== 'create') return call[1];
  const [, { calendarId }, , id] = call;
  return { calendarId: calendarId ?? '', id, recurrentId: undefined };
}

/**
 * Writes changes of events, one after another for each event or series. A change that is not yet written when the
 * page closes is stored, and the next page resumes it.
 */
export function useWriteEvent() {
  const auth = useAuthService();
  const getAuthToken = useAuthTokenGetter_PLEASE_DONT_USE_UNLESS_YOU_REALLY_HAVE_TO();
  const machine = useCalendarsMachine();
  const getChanges = useSetAtom(getEventChangesAtom);
  const { userSessionStorage } = useUserSessionStorage();
  const pending = useMemo(() => new PendingEventWrites(userSessionStorage), [userSessionStorage]);

  function createSender(write: PendingEventWrite, account: CalendarProviderRecord) {
    const progress = new WriteProgress(write.id, write.replaced, (replaced) =>
      pending.replace({ ...write, replaced, sentAt: replaced === undefined ? undefined : Date.now() }),
    );
    const userId = auth.getUserDetails()?.id;
    const send = async (conflictsSince?: number) => {
      // The user may have signed out while this write waited for its turn or for the connection.
      if (auth.getUserDetails()?.id !== userId) throw new UserAbortError();
      const operations = new EventOperations(account, getAuthToken() ?? '', { conflictsSince, progress });
      const [method, ...parameters] = write.call;
      const perform = operations[method] as (...parameters: readonly unknown[]) => Promise<void>;
      await perform.apply(operations, parameters);
      machine?.send({ type: 'EVENTS_CHANGED' });
    };
    return { send, progress };
  }

  /** Resolves with the time at which the writing began, after earlier changes of the event. */
  const writeEvent = useStableCallback(
    async (account: CalendarProviderRecord, call: EventWriteCall): Promise<number> => {
      const write = { id: crypto.randomUUID(), accountId: account.id, createdAt: Date.now(), call };
      const { send, progress } = createSender(write, account);
      pending.add(write);
      try {
        const startedAt = await getChanges().write(getTarget(call), async (followsOwnChange) => {
          const now = Date.now();
          await send(followsOwnChange ? Number.POSITIVE_INFINITY : now);
          return now;
        });
        pending.delete(write);
        return startedAt;
      } catch (error) {
        void Promise.all([delay(CLOSING_TIME), progress.undoing]).then(() => pending.delete(write));
        throw error;
      }
    },
  );

  /** Writes a change that an earlier page has left. It stays stored while the provider can't be reached. */
  const resumeWrite = useStableCallback(
    async (account: CalendarProviderRecord | undefined, write: PendingEventWrite): Promise<void> => {
      // The account was disconnected.
      if (!account) return pending.delete(write);
      const { send } = createSender(write, account);
      try {
        await getChanges().write(getTarget(write.call), (followsOwnChange) => {
          // The user's own previous change can be a little newer than this one.
          const conflictsSince = (write.sentAt ?? write.createdAt) + OWN_CHANGE_TIME;
          return repeatUntilReachable(() =>
            send(followsOwnChange ? Number.POSITIVE_INFINITY : conflictsSince),
          );
        });
      } catch (error) {
        if (getStatusCode(error) !== undefined || !isUnreachable(error)) pending.delete(write);
        throw error;
      }
      pending.delete(write);
    },
  );

  return { writeEvent, resumeWrite };
}
