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
import { refreshCalendarsAtom } from '../myCalendar/myCalendarData';
import type { CalendarProviderRecord } from '../records/CalendarProviderRecord';
import { getEventChangesAtom, OWN_CHANGE_TIME } from './EventChanges';
import { EventOperations } from './EventOperations';
import { type EventWriteCall, type PendingEventWrite, PendingEventWrites } from './PendingEventWrites';
import { repeatUntilReachable } from './repeatUntilReachable';
import { useEventErrorToast } from './useEventErrorToast';
import { WriteProgress } from './WriteProgress';

/** In milliseconds. A page that is being closed rejects its requests before it ends. */
const CLOSING_TIME = 1000;

interface WriteEventOptions {
  /** Aborted if the user discards the change while it is being written. */
  readonly signal?: AbortSignal | undefined;
  /** Takes the change back if the provider may already have received it by then. */
  readonly undo?: EventWriteCall | undefined;
}

/** Returns the event that a call changes or creates. */
function getTarget(call: EventWriteCall) {
  const [method, event, , id] = call;
  if (method !== 'create' && method !== 'deleteCreated') return event;
  const payload = method === 'create' ? event : event[0];
  return { calendarId: payload?.calendarId ?? '', id, recurrentId: undefined };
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
  const refreshCalendars = useSetAtom(refreshCalendarsAtom);
  const showError = useEventErrorToast();
  const { userSessionStorage } = useUserSessionStorage();
  const pending = useMemo(() => new PendingEventWrites(userSessionStorage), [userSessionStorage]);

  function createSender(write: PendingEventWrite, account: CalendarProviderRecord, signal?: AbortSignal) {
    const progress = new WriteProgress(write.id, write.replaced, (replaced) =>
      pending.replace({ ...write, replaced, sentAt: replaced === undefined ? undefined : Date.now() }),
    );
    const userId = auth.getUserDetails()?.id;
    const send = async (conflictsSince?: number) => {
      // The user may have signed out while this write waited for its turn or for the connection.
      if (auth.getUserDetails()?.id !== userId) throw new UserAbortError();
      const operations = new EventOperations(account, getAuthToken() ?? '', {
        conflictsSince,
        progress,
        signal,
      });
      const [method, ...parameters] = write.call;
      const perform = operations[method] as (...parameters: readonly unknown[]) => Promise<void>;
      await perform.apply(operations, parameters);
      machine?.send({ type: 'EVENTS_CHANGED' });
    };
    return { send, progress };
  }

  /**
   * Resolves with the time at which the writing began, after earlier changes of the event. Rejects at once if the user
   * discards the change.
   */
  const writeEvent = useStableCallback(
    async (
      account: CalendarProviderRecord,
      call: EventWriteCall,
      { signal, undo }: WriteEventOptions = {},
    ): Promise<number> => {
      signal?.throwIfAborted();
      const write = { id: crypto.randomUUID(), accountId: account.id, createdAt: Date.now(), call };
      const requests = new AbortController();
      const { send, progress } = createSender(write, account, requests.signal);
      pending.add(write);
      const finish = async () => {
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
      };
      const writing = finish();
      if (!signal) return writing;

      return new Promise((resolve, reject) => {
        const discard = () => {
          reject(signal.reason);
          if (!progress.hasBegun) {
            // The next page must not resume it.
            pending.delete(write);
            requests.abort();
          } else if (undo) {
            void undoWrite(account, undo);
          } else {
            // Half a change of a series would be worse than the whole one.
            const refresh = () => refreshCalendars([getTarget(call).calendarId]);
            void writing.then(refresh, refresh);
          }
        };
        signal.addEventListener('abort', discard);
        writing.finally(() => signal.removeEventListener('abort', discard)).then(resolve, reject);
      });
    },
  );

  /** Writes a change that takes back what the user has discarded. If this page closes, the next one resumes it. */
  const undoWrite = useStableCallback(
    (account: CalendarProviderRecord, call: EventWriteCall): Promise<void> => {
      const write = { id: crypto.randomUUID(), accountId: account.id, createdAt: Date.now(), call };
      pending.add(write);
      return resumeWrite(account, write);
    },
  );

  /**
   * Writes a stored change, and tells the user if that fails. The change stays stored while the provider can't be
   * reached.
   */
  const resumeWrite = useStableCallback(
    async (account: CalendarProviderRecord | undefined, write: PendingEventWrite): Promise<void> => {
      const { call } = write;
      // The account was disconnected.
      if (!account) return pending.delete(write);
      const { send } = createSender(write, account);
      try {
        await getChanges().write(getTarget(call), (followsOwnChange) => {
          // The user's own previous change can be a little newer than this one.
          const conflictsSince = (write.sentAt ?? write.createdAt) + OWN_CHANGE_TIME;
          return repeatUntilReachable(() =>
            send(followsOwnChange ? Number.POSITIVE_INFINITY : conflictsSince),
          );
        });
        pending.delete(write);
      } catch (error) {
        const isFinal = getStatusCode(error) !== undefined || !isUnreachable(error);
        if (isFinal) pending.delete(write);
        // Without a connection, a discarded event was hardly created. The next page looks for it again.
        if (isFinal || call[0] !== 'deleteCreated') showError(account.provider, error, call[0] === 'create');
      }
      refreshCalendars([getTarget(call).calendarId]);
    },
  );

  return { writeEvent, undoWrite, resumeWrite };
}
