import { TZDate } from '@date-fns/tz';
import { startOfDay } from 'date-fns';
import { logErrorBound } from '../../../../base/logError';
import type { WeekdayShort } from '../../../../model/enums/WeekdayShort';
import { getStatusCode } from '../accounts/CalendarRequestError';
import type { CalendarEventRecord } from '../records/CalendarEventRecord';
import type { EventUpdatePayload } from '../records/EventFormPayload';
import { formatZonedDay } from '../records/zonedTime';
import { countOccurrences } from '../recurrence/countOccurrences';
import type { SplitSeries } from './copyOccurrenceChanges';
import type { FollowingSeries, ProviderCopy, WriteOptions } from './EventWriter';
import { ignoreConflict, ignoreGone, ignoreResponse } from './ignoreStatus';
import { repeatUntilReachable } from './repeatUntilReachable';
import { beginOnRuleDay, getDayZone, getRegularStart, toSeriesChange } from './seriesChange';
import type { WriteProgress } from './WriteProgress';

export interface FollowingChange {
  /** The first occurrence to which the change applies. */
  readonly event: CalendarEventRecord;
  readonly payload: EventUpdatePayload;
  readonly options: WriteOptions;
  readonly weekStartOn: WeekdayShort;
}

interface SeriesAccess {
  /** Resolves with null if the old series no longer exists. Rejects if the provider can't be reached. */
  readOld(): Promise<ProviderCopy | null>;
  /** Throws if the old series is missing or somebody else has changed it meanwhile. */
  requireUnchanged(old: ProviderCopy | null): ProviderCopy;
  /** Repeats in the new series what was changed in single occurrences of the old one. */
  copyOccurrenceChanges(series: SplitSeries): Promise<void>;
}

/**
 * Changes an occurrence and those after it, in three stages: it creates a new series, repeats in it the changes of
 * single occurrences, and ends the old series. In this order, a failure in between can't lose events.
 */
export class SeriesSplit {
  private _new: FollowingSeries | null = null;
  private _isCreated = false;
  /** The rule of the old series before it ends. Undefined until the new series can exist. */
  private _oldRule: string | undefined;

  constructor(
    private readonly _change: FollowingChange,
    private readonly _access: SeriesAccess,
    private readonly _progress: WriteProgress,
  ) {
    this._oldRule = _progress.replaced;
  }

  /** Once the new series exists, the old one must end, so a failure is then worth another attempt. */
  get isCreated(): boolean {
    return this._isCreated;
  }

  /** Call it again after a failure. What has succeeded is not repeated. */
  async run(): Promise<void> {
    if (await this._hasOldEnded()) return;
    const found = await this._access.readOld();
    // Whoever has changed the old series since the new one was created, it must end.
    const old = this._oldRule !== undefined && found ? found : this._access.requireUnchanged(found);
    const update = createFollowingUpdate(old, this._change);
    const created = await this._createNew(old, update);
    const { event, payload, options, weekStartOn } = this._change;
    if (created.id) {
      const { recurrence, isPotentiallyIncomplete } = old.readRecurrence(weekStartOn);
      await this._access.copyOccurrenceChanges({
        splitAt: event,
        payload,
        old,
        newId: created.id,
        hasSameDays: isOnSameDay(old, this._change, update),
        hasSameEnd:
          recurrence !== null && (recurrence.terminationType !== 'occurrences' || !isPotentiallyIncomplete),
      });
    }
    await endBefore(old, event, options);
  }

  /** Deletes the new series after a failure. Resolves with whether the split has succeeded after all. */
  async undo(error: unknown): Promise<boolean> {
    const added = this._new;
    const isRejected = this._oldRule === undefined && getStatusCode(error) !== undefined;
    if (!added || isRejected) return false;
    const complete = async () => {
      // Only the response to the last request may have been lost.
      if (await this._hasOldEnded()) return true;
      // If the page is closed now, the next one must not take the new series for granted.
      this._progress.replaced = undefined;
      await ignoreGone(added.delete());
      return false;
    };
    try {
      return await complete();
    } catch {
      // Otherwise both series would stay in the calendar.
      this._progress.undoing = repeatUntilReachable(complete).then(
        () => {},
        logErrorBound('SeriesSplit: undoing a split'),
      );
      return false;
    }
  }

  private async _createNew(old: ProviderCopy, update: EventUpdatePayload): Promise<FollowingSeries> {
    this._new ??= old.prepareFollowing(update, this._change.options, this._progress.id);
    if (!this._isCreated) {
      const wasSent = this._oldRule !== undefined;
      this._progress.begin();
      await (wasSent ? ignoreResponse : ignoreConflict)(this._new.create());
    }
    this._isCreated = true;
    this._oldRule = old.rule;
    this._progress.replaced = old.rule;
    return this._new;
  }

  private async _hasOldEnded(): Promise<boolean> {
    if (this._oldRule === undefined) return false;
    const old = await this._access.readOld();
    return !old || old.rule !== this._oldRule;
  }
}

/** Returns the change with the times at which the new series begins. */
function createFollowingUpdate(old: ProviderCopy, change: FollowingChange): EventUpdatePayload {
  const { event, payload, weekStartOn } = change;
  if (payload.recurrence === undefined)
    return withRemainingCount(old, change, toSeriesChange(old, event, payload, weekStartOn));
  // The user has chosen the rule for the day on which the occurrence is, even if it was moved there by itself.
  return withRemainingCount(old, change, beginOnRuleDay({ isAllDay: event.isAllDay, ...payload }));
}

/**
 * If the series ends after a number of events, the new one gets those that are left, unless the user has chosen another
 * number.
 */
function withRemainingCount(
  old: ProviderCopy,
  { event, weekStartOn }: FollowingChange,
  update: EventUpdatePayload,
): EventUpdatePayload {
  const { recurrence, isPotentiallyIncomplete } = old.readRecurrence(weekStartOn);
  if (recurrence?.terminationType !== 'occurrences' || isPotentiallyIncomplete) return update;
  const { terminationType, terminationOccurrences = 1 } = recurrence;
  const rule = update.recurrence === undefined ? recurrence : update.recurrence;
  if (rule?.terminationType !== terminationType || rule.terminationOccurrences !== terminationOccurrences)
    return update;
  const timeZone = getDayZone(old, event.isAllDay);
  const past = countOccurrences(recurrence, old.start, getRegularStart(event), timeZone);
  return {
    ...update,
    recurrence: { ...rule, terminationOccurrences: Math.max(terminationOccurrences - past, 1) },
  };
}

/** Whether the new series takes place on the same days of the week or month as the old one. */
function isOnSameDay(old: ProviderCopy, { event, payload }: FollowingChange, update: EventUpdatePayload) {
  const { isAllDay = event.isAllDay } = payload;
  const getDay = (time: number, isDay: boolean) => formatZonedDay(time, getDayZone(old, isDay));
  return (
    payload.recurrence === undefined &&
    getDay(update.startDateTime, isAllDay) === getDay(getRegularStart(event), event.isAllDay)
  );
}

/**
 * Ends a series before the day on which its own rule has an occurrence, which may have been moved by itself. Nothing
 * would remain before the first one.
 */
export async function endBefore(
  series: ProviderCopy,
  occurrence: CalendarEventRecord,
  options: WriteOptions,
): Promise<void> {
  const start = getRegularStart(occurrence);
  const day = startOfDay(new TZDate(start, getDayZone(series, occurrence.isAllDay)));
  if (day.getTime() <= series.start) await series.delete(options.sendUpdates);
  else await series.endBefore(start, options);
}
