import { TZDate } from '@date-fns/tz';
import { addDays, differenceInCalendarDays, isSameDay, startOfDay } from 'date-fns';
import { logErrorBound } from '../../../../base/logError';
import { getSystemTimeZone } from '../../../../i18n/timeZones/getSystemTimeZone';
import type { CalendarEventAttendeeStatus } from '../../../../model/enums/CalendarEventAttendeeStatus';
import type { WeekdayShort } from '../../../../model/enums/WeekdayShort';
import { getStatusCode, isRefused } from '../accounts/CalendarRequestError';
import { runCalendarRequestWithRetry } from '../accounts/runCalendarRequestWithRetry';
import { GoogleEventWriter } from '../google/GoogleEventWriter';
import { ICloudEventWriter } from '../icloud/ICloudEventWriter';
import { MicrosoftEventWriter } from '../microsoft/MicrosoftEventWriter';
import { readCalendars } from '../myCalendar/readCalendars';
import type { CalendarEventRecord } from '../records/CalendarEventRecord';
import type { CalendarProviderRecord } from '../records/CalendarProviderRecord';
import type { EventFormPayload, EventUpdatePayload } from '../records/EventFormPayload';
import { formatZonedDay } from '../records/zonedTime';
import type { ReadRecurrence } from '../recurrence/CalendarEventRecurrence';
import { shiftRecurrence } from '../recurrence/shiftRecurrence';
import { copyOccurrenceChanges, getRegularStart } from './copyOccurrenceChanges';
import type { EventAddress, EventWriter, FollowingSeries, ProviderCopy, WriteOptions } from './EventWriter';
import { repeatUntilReachable } from './repeatUntilReachable';
import { WriteProgress } from './WriteProgress';

/** Which occurrences of a series a change applies to. */
export type RecurrenceScope = 'onlyThis' | 'thisAndFollowing' | 'allEvents';

/** The provider's copy has changed since the user began, so the user's change is not written. */
class EventChangedError extends Error {
  override readonly name = 'EventChangedError';
}

const CONFLICT = 409;

const isGoneStatus = (status: number) => [404, 410].includes(status);
const isGone = (error: unknown) => isGoneStatus(getStatusCode(error) ?? 0);

const getAddress = ({ calendarId, id, canonicalUrl }: CalendarEventRecord): EventAddress => ({
  calendarId,
  id,
  canonicalUrl,
});

/** Returns the address of an occurrence's series, or of the event itself. */
const getSeriesAddress = (event: CalendarEventRecord): EventAddress => ({
  ...getAddress(event),
  id: event.recurrentId ?? event.id,
});

const getStart = (event: CalendarEventRecord) => Date.parse(event.startDateTime);

/** Identifies a state of the provider's copy. iCloud doesn't say when it was last changed. */
const getState = ({ updatedAt, start, end, rule, texts, attendeeKeys }: ProviderCopy) =>
  JSON.stringify(updatedAt ?? [start, end, rule, texts, attendeeKeys]);

interface EventOperationsOptions {
  /**
   * A copy that was changed at this time or later is not replaced, in epoch milliseconds. By default, the start of
   * the operation. The user's own changes, which may be newer, are no conflict.
   */
  readonly conflictsSince?: number | undefined;
  /** For a single operation that may have to be repeated after the page was closed. */
  readonly progress?: WriteProgress;
}

function createWriter(record: CalendarProviderRecord, authToken: string): EventWriter {
  switch (record.provider) {
    case 'google':
      return new GoogleEventWriter(record);
    case 'microsoft':
      return new MicrosoftEventWriter(record);
    case 'apple':
      return new ICloudEventWriter(record, authToken);
  }
}

/**
 * Writes the events of one account. A request that fails is repeated once with a renewed access token, and
 * every operation is built so that repeating it never writes anything twice.
 */
export class EventOperations {
  private readonly _writer: EventWriter;

  constructor(
    private readonly _record: CalendarProviderRecord,
    private readonly _authToken: string,
    private readonly _options: EventOperationsOptions = {},
  ) {
    this._writer = createWriter(_record, _authToken);
  }

  /**
   * Creates an event. `id` is a UUID, and repeating the call with the same ID doesn't create a second event.
   * `attempts` are earlier calls with this ID and another payload whose responses were lost. If one of them has
   * created the event after all, the event is changed.
   */
  create(
    payload: EventFormPayload,
    options: WriteOptions,
    id: string,
    attempts: readonly EventFormPayload[] = [],
  ): Promise<void> {
    return this._run(async () => {
      if (attempts.length === 0) return ignoreConflict(this._writer.create(payload, options, id));
      const created = await this._writer.findCreated(id, attempts);
      await (created ? created.update(payload, options) : this._writer.create(payload, options, id));
    }, isRefused);
  }

  /** Changes one event or one occurrence. */
  async update(
    event: CalendarEventRecord,
    payload: EventUpdatePayload,
    options: WriteOptions,
  ): Promise<void> {
    await this._change(getAddress(event), (copy) =>
      copy.update(hasSameTimes(event, payload) ? withCurrentTimes(copy, payload) : payload, options),
    );
  }

  async updateSeries(
    event: CalendarEventRecord,
    payload: EventUpdatePayload,
    options: WriteOptions,
    weekStartOn: WeekdayShort,
  ): Promise<void> {
    await this._change(getSeriesAddress(event), (copy) =>
      hasSameTimes(event, payload)
        ? copy.updateSeries(withRegularTimes(copy, event, payload, copy.start), options, copy.start)
        : copy.updateSeries(
            withShiftedRule(copy, event, payload, getStart(event), weekStartOn),
            options,
            getStart(event),
          ),
    );
  }

  /**
   * Changes an occurrence and those after it, by ending the series and continuing it with a new one. The new
   * series is created first, so that a failure in between can't lose events. What was changed in single later
   * occurrences stays as it is, unless the series now takes place on other days.
   */
  async updateFollowing(
    event: CalendarEventRecord,
    payload: EventUpdatePayload,
    options: WriteOptions,
    weekStartOn: WeekdayShort,
  ): Promise<void> {
    const { conflictsSince = Date.now(), progress = new WriteProgress() } = this._options;
    const address = getSeriesAddress(event);
    let following: FollowingSeries | null = null;
    let isCreated = false;
    /** The rule of the old series, once the new one exists. */
    let oldRule = progress.replaced;
    const hasEnded = async () => oldRule !== undefined && (await this._hasEnded(address, oldRule));

    const split = async () => {
      if (await hasEnded()) return;
      // Once the new series exists, the old one must end, whoever has changed it since.
      const wasCreated = oldRule !== undefined;
      const found = await this._writer.read(address);
      const copy = requireUnchanged(found, wasCreated ? Number.POSITIVE_INFINITY : conflictsSince);
      const update = hasSameTimes(event, payload)
        ? withRegularTimes(copy, event, payload, getRegularStart(event))
        : withShiftedRule(copy, event, payload, getRegularStart(event), weekStartOn);
      following ??= copy.prepareFollowing(update, options, progress.id);
      if (!isCreated) await ignoreStatus(following.create(), (status) => wasCreated || status === CONFLICT);
      isCreated = true;
      oldRule = copy.rule;
      progress.replaced = oldRule;
      if (following.id && hasSameDays(copy, event, update)) {
        const { recurrence } = copy.readRecurrence(weekStartOn);
        const hasSameEnd = recurrence !== null && recurrence.terminationType !== 'occurrences';
        await this._copyOccurrenceChanges(
          { splitAt: event, old: copy, newId: following.id, hasSameEnd },
          options.sendUpdates,
        );
      }
      await endBefore(copy, event, options);
    };
    try {
      await this._run(split, (error) => isCreated || isRefused(error));
    } catch (error) {
      const isRejected = oldRule === undefined && getStatusCode(error) !== undefined;
      if (!following || isRejected) throw error;
      const added: FollowingSeries = following;
      const isCompleted = async () => {
        // If the response to the last request was lost, the series may have ended after all.
        if (await hasEnded()) return true;
        // If the page is closed now, the next one must not take the new series for granted.
        progress.replaced = undefined;
        await ignoreGone(added.delete());
        return false;
      };
      try {
        if (await isCompleted()) return;
      } catch {
        // Otherwise both series would stay in the calendar.
        progress.undoing = repeatUntilReachable(isCompleted).then(
          () => {},
          logErrorBound('EventOperations: undoing a split'),
        );
      }
      throw error;
    }
  }

  /** Deletes one event or one occurrence. */
  async delete(event: CalendarEventRecord, sendUpdates: WriteOptions['sendUpdates']): Promise<void> {
    await this._run(() => ignoreGone(this._writer.delete(getAddress(event), sendUpdates)));
  }

  async deleteSeries(event: CalendarEventRecord, options: WriteOptions): Promise<void> {
    await this._change(getSeriesAddress(event), (copy) => ignoreGone(copy.delete(options.sendUpdates)));
  }

  async deleteFollowing(event: CalendarEventRecord, options: WriteOptions): Promise<void> {
    await this._change(getSeriesAddress(event), (copy) => endBefore(copy, event, options));
  }

  /** Only for Google. Moves the whole series of an occurrence. */
  async move(event: CalendarEventRecord, destination: string): Promise<void> {
    const writer = this._writer;
    if (!(writer instanceof GoogleEventWriter)) return;
    const address = getSeriesAddress(event);
    let hasFailed = false;
    await this._run(async () => {
      try {
        await writer.move(address, destination);
      } catch (error) {
        // The event is no longer here if the response to the first attempt was lost.
        if (hasFailed && isGone(error) && (await writer.read({ ...address, calendarId: destination })))
          return;
        hasFailed = true;
        throw error;
      }
    });
  }

  /** Responds to an invitation, for a whole series if the event is an occurrence. */
  async answer(event: CalendarEventRecord, status: CalendarEventAttendeeStatus): Promise<void> {
    await this._run(async () => {
      const copy = await this._writer.read(getSeriesAddress(event));
      if (!copy) throw new EventChangedError();
      await copy.answer(status);
    });
  }

  /** Reads the complete description, of which a list of Outlook events contains only the beginning. */
  async readDescription(event: CalendarEventRecord): Promise<string> {
    const copy = await this._run(() => this._writer.read(getAddress(event)));
    return copy?.description ?? event.description;
  }

  /** Reads the rule of a series. */
  async readRecurrence(address: EventAddress, weekStartOn: WeekdayShort): Promise<ReadRecurrence> {
    const copy = await this._run(() => this._writer.read(address));
    return copy?.readRecurrence(weekStartOn) ?? { recurrence: null, isPotentiallyIncomplete: false };
  }

  private async _copyOccurrenceChanges(
    series: Parameters<typeof copyOccurrenceChanges>[0],
    sendUpdates: WriteOptions['sendUpdates'],
  ): Promise<void> {
    const { readEvents } = await readCalendars(this._record, this._authToken);
    const { signal } = new AbortController();
    await copyOccurrenceChanges(series, {
      readEvents: (first, last) => readEvents(series.splitAt.calendarId, [first, last], signal),
      read: (event) => this._writer.read(getAddress(event)),
      update: async (event, payload) => {
        const copy = await this._writer.read(getAddress(event));
        await copy?.update(payload, {
          // Guests of this event alone would otherwise only hear that it was cancelled in the old series.
          sendUpdates: payload.attendees ? sendUpdates : 'none',
          conference: { record: null },
        });
      },
      answer: async (event, status) => {
        const copy = await this._writer.read(getAddress(event));
        await copy?.answer(status);
      },
      delete: (event) => ignoreGone(this._writer.delete(getAddress(event), 'none')),
    });
  }

  private _run<Result>(
    request: () => Promise<Result>,
    canRepeat: (error: unknown) => boolean = () => true,
  ): Promise<Result> {
    return runCalendarRequestWithRetry(request, {
      providerRecord: this._record,
      authToken: this._authToken,
      canRepeat: (error) => !(error instanceof EventChangedError) && canRepeat(error),
    });
  }

  /** Reads an event and writes a change of it, unless the provider's copy has changed in the meantime. */
  private async _change(address: EventAddress, write: (copy: ProviderCopy) => Promise<void>): Promise<void> {
    const { conflictsSince = Date.now(), progress = new WriteProgress() } = this._options;
    await this._run(async () => {
      try {
        const copy = await this._writer.read(address);
        if (progress.replaced !== undefined && (!copy || getState(copy) !== progress.replaced)) {
          // Since an earlier page sent the change, somebody else may have changed the event instead.
          if (copy && progress.isResumed) requireUnchanged(copy, conflictsSince);
          // After a lost response, the change that is found is the one that was written.
          return;
        }
        const current = requireUnchanged(copy, conflictsSince);
        progress.replaced = getState(current);
        await write(current);
      } catch (error) {
        if (progress.replaced !== undefined && isGone(error)) return;
        if (isRefused(error)) progress.replaced = undefined;
        throw error;
      }
    });
  }

  /** Throws if the provider can't be reached. */
  private async _hasEnded(address: EventAddress, originalRule: string): Promise<boolean> {
    try {
      const copy = await this._writer.read(address);
      return !copy || copy.rule !== originalRule;
    } catch (error) {
      if (isGone(error)) return true;
      throw error;
    }
  }
}

function requireUnchanged(copy: ProviderCopy | null, conflictsSince: number): ProviderCopy {
  if (!copy) throw new EventChangedError();
  const { updatedAt } = copy;
  // A change in the future only shows that this computer's clock is slow. It can't be compared then.
  if (updatedAt !== null && updatedAt >= conflictsSince && updatedAt <= Date.now())
    throw new EventChangedError();
  return copy;
}

async function ignoreStatus(request: Promise<void>, isIgnored: (status: number) => boolean): Promise<void> {
  try {
    await request;
  } catch (error) {
    const status = getStatusCode(error);
    if (status === undefined || !isIgnored(status)) throw error;
  }
}

/** The event exists already, because only the response to an earlier attempt was lost. */
const ignoreConflict = (creation: Promise<void>) => ignoreStatus(creation, (status) => status === CONFLICT);

const ignoreGone = (deletion: Promise<void>) => ignoreStatus(deletion, isGoneStatus);

/** Ends a series before one of its occurrences. Nothing would remain before the first one. */
async function endBefore(
  copy: ProviderCopy,
  occurrence: CalendarEventRecord,
  options: WriteOptions,
): Promise<void> {
  // An occurrence that was moved by itself still belongs to the day on which the series has it.
  const start = Math.min(getStart(occurrence), getRegularStart(occurrence));
  if (startOfDay(start).getTime() <= copy.start) await copy.delete(options.sendUpdates);
  else await copy.endBefore(start, options);
}

function hasSameTimes(event: CalendarEventRecord, payload: EventUpdatePayload): boolean {
  const { startDateTime, endDateTime, isAllDay = event.isAllDay } = payload;
  return (
    startDateTime === getStart(event) &&
    endDateTime === Date.parse(event.endDateTime) &&
    isAllDay === event.isAllDay
  );
}

/** Keeps the times of an event, which somebody else may have moved since the user opened it. */
const withCurrentTimes = ({ start, end }: ProviderCopy, payload: EventUpdatePayload): EventUpdatePayload => ({
  ...payload,
  startDateTime: start,
  endDateTime: end,
  isAllDay: undefined,
});

/** Whether a series that continues from the occurrence with this update takes place on the same days as before. */
function hasSameDays(copy: ProviderCopy, event: CalendarEventRecord, update: EventUpdatePayload): boolean {
  const { startDateTime, isAllDay = event.isAllDay, recurrence } = update;
  const getDay = (time: number, isDay: boolean) =>
    formatZonedDay(time, isDay ? getSystemTimeZone() : copy.timeZone);
  return (
    recurrence === undefined &&
    getDay(startDateTime, isAllDay) === getDay(getRegularStart(event), event.isAllDay)
  );
}

/**
 * Keeps the times of a series, because the changed occurrence may have been moved by itself before. `start` is
 * the first occurrence to which the change applies.
 */
function withRegularTimes(
  copy: ProviderCopy,
  { isAllDay }: CalendarEventRecord,
  payload: EventUpdatePayload,
  start: number,
): EventUpdatePayload {
  const endDateTime = isAllDay
    ? addDays(start, differenceInCalendarDays(copy.end, copy.start)).getTime()
    : start + copy.end - copy.start;
  return { ...payload, startDateTime: start, endDateTime, isAllDay: undefined };
}

/** Adapts the rule to an occurrence that moves from `start` to another day, unless the user has chosen a rule. */
function withShiftedRule(
  copy: ProviderCopy,
  { isAllDay }: CalendarEventRecord,
  payload: EventUpdatePayload,
  start: number,
  weekStartOn: WeekdayShort,
): EventUpdatePayload {
  const timeZone = isAllDay ? getSystemTimeZone() : copy.timeZone;
  const from = new TZDate(start, timeZone);
  const to = new TZDate(payload.startDateTime, timeZone);
  if (payload.recurrence !== undefined || isSameDay(from, to)) return payload;
  const { recurrence, isPotentiallyIncomplete } = copy.readRecurrence(weekStartOn);
  if (!recurrence || isPotentiallyIncomplete) return payload;
  return { ...payload, recurrence: shiftRecurrence(recurrence, from, to) };
}
