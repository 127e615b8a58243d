import { z } from 'zod';
import { membersOf } from '../boards/members';
import { requireBoardRecord } from '../cards/cardRoutes';
import { ErrorCode } from '../http/ErrorCode';
import { notFound, ServiceError } from '../http/ServiceError';
import { id, time } from '../kinds/RecordKind';
import type { Service } from '../Service';
import type { RecordChanges } from '../storage/RecordChanges';
import { readTimesheet } from './readTimesheet';
import type { TimeEntry } from './TimeLog';

const Card = z.object({ cardId: id });
/** Seconds. */
const duration = z.number().nonnegative();

/** Time spent on cards. */
export function addTimeRoutes({ routes, timeLog }: Service): void {
  const Added = Card.extend({ memberPuid: z.string(), startTime: time, duration });
  routes.signedIn('POST', '/me/time_trackers/add', Added, (input, changes, { user }) => {
    const { cardId, memberPuid, startTime } = input;
    const card = requireBoardRecord(
      changes,
      'card',
      cardId,
      memberPuid === user ? 'track_time' : 'manage_time_trackers',
    );
    if (!membersOf(changes.findByKey(card.scope)?.data ?? {})[memberPuid]) throw notFound('member');
    return timeLog.add(card, memberPuid, startTime, startTime + input.duration * 1000);
  });

  /** Everybody may change their own entries. */
  function open(changes: RecordChanges, entryId: string, user: string): TimeEntry {
    const entry = timeLog.find(entryId);
    if (!entry) throw notFound('time entry');
    const isOwn = entry.publicUserId === user;
    requireBoardRecord(changes, 'card', entry.cardId, isOwn ? 'track_time' : 'manage_time_trackers');
    return entry;
  }

  const Edited = z.object({ id: z.string(), duration });
  routes.signedIn('POST', '/me/time_trackers/edit', Edited, (input, changes, { user }) => {
    const entry = open(changes, input.id, user);
    timeLog.stop(entry.id, entry.startTime + input.duration * 1000);
    forget(changes, entry);
  });

  routes.signedIn(
    'POST',
    '/me/time_trackers/delete',
    z.object({ id: z.string() }),
    ({ id }, changes, { user }) => {
      const entry = open(changes, id, user);
      timeLog.delete(id);
      forget(changes, entry);
    },
  );

  routes.signedIn('GET', '/me/time_trackers', Card, ({ cardId }, changes) =>
    readTimesheet(changes, timeLog.ofCard(requireBoardRecord(changes, 'card', cardId))),
  );

  routes.signedIn('POST', '/me/time_trackers/start', Card, ({ cardId }, changes, { user }) => {
    const card = requireBoardRecord(changes, 'card', cardId, 'track_time');
    const record = changes.get('user', user);
    const running = record.data.activeTimeTracker as TimeEntry | null;
    if (running?.cardId === cardId) return running;
    if (running) throw new ServiceError(409, 'Another time tracker runs', ErrorCode.TIME_TRACKER_RUNNING);
    const entry = timeLog.add(card, user, changes.time, null);
    changes.set(record, { activeTimeTracker: entry });
    return entry;
  });

  routes.signedIn('POST', '/me/time_trackers/stop', Card, ({ cardId }, changes, { user }) => {
    const running = changes.get('user', user).data.activeTimeTracker as TimeEntry | null;
    if (running?.cardId !== cardId) throw notFound('running time tracker');
    timeLog.stop(running.id, changes.time);
    forget(changes, running);
    return { ...running, stopTime: changes.time };
  });
}

/** The entry does not run any more. */
function forget(changes: RecordChanges, { id, publicUserId }: TimeEntry): void {
  const user = changes.find('user', publicUserId);
  const running = user?.data.activeTimeTracker as TimeEntry | null | undefined;
  if (user && running?.id === id) changes.set(user, { activeTimeTracker: null });
}
