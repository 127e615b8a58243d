/*
 * Registers the routes that add, edit, delete, list, start and stop time entries. Entries are kept
 * in the time log, and a running one is also copied to its owner's user record as
 * `activeTimeTracker`, which is how the service knows that a user has a tracker running. A route
 * that ends or removes an entry must therefore update both places. Card IDs sent by clients are
 * first mapped to the card's current ID, because a card may have moved to another board.
 */
import { z } from 'zod';
import { membersOf } from '../boards/members';
import { requireBoardRecord } from '../cards/cardRoutes';
import { ErrorCode } from '../http/ErrorCode';
import { forbidden, gone, notFound, ServiceError } from '../http/ServiceError';
import { id, time } from '../kinds/RecordKind';
import type { Service } from '../Service';
import type { RecordChanges } from '../storage/RecordChanges';
import { readTimesheet } from './readTimesheet';
import type { TimeEntry } from './TimeLog';

const Card = z.object({ cardId: id });
/** In seconds. */
const duration = z.number().nonnegative();

/** Routes for tracking the time spent on cards. */
export function addTimeRoutes({ routes, timeLog, movedCards }: Service): void {
  // `startTime` is in milliseconds but `duration` in seconds, hence the factor of 1000 below: a
  // start of 5000 with a duration of 60 ends at 65000.
  const AddInput = Card.extend({ memberPuid: z.string(), startTime: time, duration, entryId: id.optional() });
  routes.signedIn('POST', '/me/time_trackers/add', AddInput, (input, changes, { user }) => {
    const { memberPuid, startTime, entryId } = input;
    const cardId = movedCards.findCurrentId(changes, input.cardId);
    const card = requireBoardRecord(
      changes,
      'card',
      cardId,
      memberPuid === user ? 'track_time' : 'manage_time_trackers',
    );
    // The check above covers the user who sends the request; this one makes sure that the person
    // the time is recorded for belongs to the card's board.
    if (!membersOf(changes.findByKey(card.scope)?.data ?? {})[memberPuid]) throw notFound('member');
    // A client repeats a request whose response it has not received.
    const existing = entryId && timeLog.find(entryId);
    // An ID already used on another card is refused. On the same card, the stored entry is
    // returned unchanged, whatever other values the request has.
    if (existing && existing.cardId !== cardId) throw forbidden();
    if (existing) return existing;
    return timeLog.add(card, memberPuid, startTime, startTime + input.duration * 1000, entryId);
  });

  /** Changing one's own entry requires `track_time`; another user's requires `manage_time_trackers`. */
  function requireEditableEntry(changes: RecordChanges, entryId: string, user: string): TimeEntry {
    // The entry has to be found first, since its owner and its card determine which permission is
    // needed.
    const entry = timeLog.find(entryId);
    if (!entry) throw gone('time entry');
    const isOwn = entry.publicUserId === user;
    requireBoardRecord(changes, 'card', entry.cardId, isOwn ? 'track_time' : 'manage_time_trackers');
    return entry;
  }

  const EditInput = z.object({ id: z.string(), duration });
  routes.signedIn('POST', '/me/time_trackers/edit', EditInput, (input, changes, { user }) => {
    const entry = requireEditableEntry(changes, input.id, user);
    // The start stays fixed and only the end moves. This also ends an entry that is still running,
    // so the active tracker has to be cleared too.
    timeLog.stop(entry.id, entry.startTime + input.duration * 1000);
    clearActiveTracker(changes, entry);
  });

  routes.signedIn(
    'POST',
    '/me/time_trackers/delete',
    z.object({ id: z.string() }),
    ({ id }, changes, { user }) => {
      // Another member may have deleted it, or the response to an earlier request was lost.
      if (!timeLog.find(id)) return;
      // Kept for the last step, which needs the entry's ID and owner after the log has deleted it.
      const entry = requireEditableEntry(changes, id, user);
      timeLog.delete(id);
      clearActiveTracker(changes, entry);
    },
  );

  routes.signedIn('GET', '/me/time_trackers', Card, ({ cardId }, changes) =>
    readTimesheet(
      changes,
      timeLog.ofCard(requireBoardRecord(changes, 'card', movedCards.findCurrentId(changes, cardId))),
    ),
  );

  routes.signedIn('POST', '/me/time_trackers/start', Card, (input, changes, { user }) => {
    const cardId = movedCards.findCurrentId(changes, input.cardId);
    const card = requireBoardRecord(changes, 'card', cardId, 'track_time');
    const record = changes.get('user', user);
    const running = record.data.activeTimeTracker as TimeEntry | null;
    // Starting again on the same card returns the running entry, so a repeated request neither
    // fails nor adds a second one.
    if (running?.cardId === cardId) return running;
    if (running)
      throw new ServiceError(409, 'Another time tracker is already running', ErrorCode.TIME_TRACKER_RUNNING);
    const entry = timeLog.add(card, user, changes.time, null);
    changes.set(record, { activeTimeTracker: entry });
    return entry;
  });

  routes.signedIn('POST', '/me/time_trackers/stop', Card, ({ cardId }, changes, { user }) => {
    const running = changes.get('user', user).data.activeTimeTracker as TimeEntry | null;
    // Also covers a user without a running tracker, so stopping twice gives "not found" the second
    // time.
    if (running?.cardId !== movedCards.findCurrentId(changes, cardId)) throw notFound('running time tracker');
    timeLog.stop(running.id, changes.time);
    clearActiveTracker(changes, running);
    // `running` was read before the stop, so the stop time is filled in here, with the same value
    // that the log received.
    return { ...running, stopTime: changes.time };
  });
}

/** Clears the user's active tracker if it is this entry. */
function clearActiveTracker(changes: RecordChanges, { id, publicUserId }: TimeEntry): void {
  // Looks up the entry's owner, who may not be the user making the request. Comparing IDs leaves a
  // running tracker alone when an older entry is edited or deleted.
  const user = changes.find('user', publicUserId);
  const running = user?.data.activeTimeTracker as TimeEntry | null | undefined;
  if (user && running?.id === id) changes.set(user, { activeTimeTracker: null });
}
