import { delay } from 'es-toolkit';
import type { CalendarEventAttendeeStatus } from '../../../../model/enums/CalendarEventAttendeeStatus';
import type { WeekdayShort } from '../../../../model/enums/WeekdayShort';
import { isRefused } from '../accounts/CalendarRequestError';
import { runCalendarRequestWithRetry } from '../accounts/runCalendarRequestWithRetry';
import { GoogleEventWriter } from '../google/GoogleEventWriter';
import { ICloudEventWriter } from '../icloud/ICloudEventWriter';
import { MicrosoftEventWriter } from '../microsoft/MicrosoftEventWriter';
import { readCalendars } from '../myCalendar/readCalendars';
import type { CalendarEventRecord } from '../records/CalendarEventRecord';
import type { CalendarProviderRecord } from '../records/CalendarProviderRecord';
import type { EventFormPayload, EventUpdatePayload } from '../records/EventFormPayload';
import type { ReadRecurrence } from '../recurrence/CalendarEventRecurrence';
import { copyOccurrenceChanges, hasOwnFields, type SplitSeries } from './copyOccurrenceChanges';
import type { EventAddress, EventWriter, ProviderCopy, WriteOptions } from './EventWriter';
import { ignoreConflict, ignoreGone, isGone } from './ignoreStatus';
import { endBefore, SeriesSplit } from './SeriesSplit';
import { beginOnRuleDay, getRegularStart, hasSameStart, hasSameTimes, toSeriesChange } from './seriesChange';
import { WriteProgress } from './WriteProgress';

/** Which occurrences of a series a change applies to. */
export type RecurrenceScope = 'onlyThis' | 'thisAndFollowing' | 'allEvents';

/** The provider's copy has changed since the user began, so the user's change is not written. */
class EventChangedError extends Error {
  override readonly name = 'EventChangedError';
}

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
  /** Cancels the requests. */
  readonly signal?: AbortSignal | undefined;
}

/**
 * When to look for an event that the user has discarded while it was being created, in milliseconds after the previous
 * look. A cancelled request can still be on its way to the provider, above all while a connection recovers.
 */
const LOOKS_FOR_DISCARDED = [0, 10_000, 60_000];

export function createWriter(
  record: CalendarProviderRecord,
  authToken: string,
  signal?: AbortSignal,
): EventWriter {
  switch (record.provider) {
    case 'google':
      return new GoogleEventWriter(record, signal);
    case 'microsoft':
      return new MicrosoftEventWriter(record, signal);
    case 'apple':
      return new ICloudEventWriter(record, authToken, signal);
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
    this._writer = createWriter(_record, _authToken, _options.signal);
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
    const event = beginOnRuleDay(payload);
    return this._run(async () => {
      if (attempts.length === 0) return ignoreConflict(this._writer.create(event, options, id));
      const created = await this._writer.findCreated(id, attempts.map(beginOnRuleDay));
      await (created ? created.update(event, options) : this._writer.create(event, options, id));
    }, isRefused);
  }

  /** Deletes the event that one of the given calls of `create` with this ID may have made after all. */
  async deleteCreated(
    attempts: readonly EventFormPayload[],
    sendUpdates: WriteOptions['sendUpdates'],
    id: string,
  ): Promise<void> {
    for (const wait of LOOKS_FOR_DISCARDED) {
      await delay(wait);
      const isFound = await this._run(async () => {
        const created = await this._writer.findCreated(id, attempts.map(beginOnRuleDay));
        if (created) await ignoreGone(created.delete(sendUpdates));
        return created !== null;
      });
      if (isFound) return;
    }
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
    await this._change(getSeriesAddress(event), async (copy, progress) => {
      // Somebody else may have moved the series since the user opened it.
      const regularStart = hasSameStart(event, payload) ? copy.start : getRegularStart(event);
      const change = toSeriesChange(copy, event, payload, weekStartOn, regularStart);
      if (event.recurrentId && hasOwnFields(event, copy)) {
        await this._updateOwnFields(event, payload, options);
        // The provider may count this as a change of the series, which must not look like the one that follows.
        const current = await this._writer.read(getSeriesAddress(event));
        if (current) progress.replaced = getState(current);
      }
      await copy.updateSeries(change, options, regularStart);
    });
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
    const split = new SeriesSplit(
      { event, payload, options, weekStartOn },
      {
        readOld: () => this._readIfExists(address),
        requireUnchanged: (copy) => requireUnchanged(copy, conflictsSince),
        copyOccurrenceChanges: (series) => this._copyOccurrenceChanges(series, options.sendUpdates),
      },
      progress,
    );
    try {
      await this._run(
        () => split.run(),
        (error) => split.isCreated || isRefused(error),
      );
    } catch (error) {
      if (!(await split.undo(error))) throw error;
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

  /** What an occurrence has of its own doesn't follow its series, but the user has changed this one too. */
  private async _updateOwnFields(
    event: CalendarEventRecord,
    { recurrence: _recurrence, ...payload }: EventUpdatePayload,
    { conference }: WriteOptions,
  ): Promise<void> {
    const copy = await this._readIfExists(getAddress(event));
    await copy?.update(hasSameTimes(event, payload) ? withCurrentTimes(copy, payload) : payload, {
      // The guests hear of the change of the series.
      sendUpdates: 'none',
      conference: { record: conference.record },
    });
  }

  private async _copyOccurrenceChanges(
    series: SplitSeries,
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
          // The link of an iCloud event is a part of its description, which is replaced.
          conference: { record: this._record.provider === 'apple' ? event.conference : null },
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
      canRepeat: (error) =>
        !this._options.signal?.aborted && !(error instanceof EventChangedError) && canRepeat(error),
    });
  }

  private async _readIfExists(address: EventAddress): Promise<ProviderCopy | null> {
    try {
      return await this._writer.read(address);
    } catch (error) {
      if (isGone(error)) return null;
      throw error;
    }
  }

  /** Reads an event and writes a change of it, unless the provider's copy has changed in the meantime. */
  private async _change(
    address: EventAddress,
    write: (copy: ProviderCopy, progress: WriteProgress) => Promise<void>,
  ): Promise<void> {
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
        await write(current, progress);
      } catch (error) {
        if (progress.replaced !== undefined && isGone(error)) return;
        if (isRefused(error)) progress.replaced = undefined;
        throw error;
      }
    });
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

/** Keeps the times of an event, which somebody else may have moved since the user opened it. */
const withCurrentTimes = ({ start, end }: ProviderCopy, payload: EventUpdatePayload): EventUpdatePayload => ({
  ...payload,
  startDateTime: start,
  endDateTime: end,
  isAllDay: undefined,
});
