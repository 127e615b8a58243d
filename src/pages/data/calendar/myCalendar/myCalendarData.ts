import { addMonths, endOfDay, endOfMonth, endOfWeek, startOfMonth, startOfWeek } from 'date-fns';
import { type Atom, atom } from 'jotai';
import { selectAtom } from 'jotai/utils';
import { atomFamily } from 'jotai-family';
import type { IsoWeekday } from '../../../../model/enums/IsoWeekday';
import { VelmoErrorReporter } from '../../../../model/VelmoErrorReporter';
import { LazyModule } from '../../../kit/hooks/LazyModule';
import { toWeekOptions } from '../../../kit/pickers/date/toWeekOptions';
import { authSelectors } from '../../account/authSelectors';
import { type CalendarEventRecord, withCurrentMidnights } from '../records/CalendarEventRecord';
import type { CalendarProviderRecord } from '../records/CalendarProviderRecord';
import type { CalendarRecord } from '../records/CalendarRecord';
import { formatDay, parseLocalDay } from '../records/localDay';
import { systemTimeZoneState } from '../records/systemTimeZoneState';
import { createReadingAtom } from './createReadingAtom';
import { applyEventOverrides, getMovedEvents, myCalendarEventOverridesState } from './eventOverrides';
import type { DayRange } from './readCalendars';

/** Contains the code for each provider's data, which only users with an account need. */
const readersModule = new LazyModule(() => import('./readCalendars'), { isOnFirstScreen: true });

/** One account in a range of days. */
export interface ProviderCalendarData {
  readonly record: CalendarProviderRecord;
  /** Whether something is being read. False after a failure, so that one broken calendar blocks nothing. */
  readonly loading: boolean;
  readonly calendars: readonly CalendarRecord[];
  /** Without those of hidden calendars, and with the user's latest changes. */
  readonly events: readonly CalendarEventRecord[];
  /** The visible calendars whose events have never been read, for which cached events can be shown. */
  readonly unreadCalendarIds: readonly string[];
  /** The calendars whose last request failed. If the list of calendars failed, `hasFailed` alone is true. */
  readonly failedCalendarIds: readonly string[];
  readonly hasFailed: boolean;
}

export interface MyCalendarData {
  readonly loading: boolean;
  /** In the order of the accounts. */
  readonly result: readonly ProviderCalendarData[];
}

/** The connected accounts. `useCalendarAutoRefresh` copies them from the machine. */
export const myCalendarProvidersState = atom<readonly CalendarProviderRecord[]>([]);

export const providerByIdState = atomFamily((id: string) =>
  atom((get) => get(myCalendarProvidersState).find((record) => record.id === id) ?? null),
);

/** Increase the number to read the calendar's events again. */
export const calendarIdRefreshKeyState = atomFamily((_calendarId: string) => atom(0));

/** Reads the events of the given calendars again. */
export const refreshCalendarsAtom = atom(null, (_get, set, calendarIds: Iterable<string>) => {
  for (const id of new Set(calendarIds)) set(calendarIdRefreshKeyState(id), (key) => key + 1);
});

/** Increase the number to read the account's list of calendars again. */
export const providerRefreshKeyState = atomFamily((_providerId: string) => atom(0));

/** Hiding a calendar or renewing a token changes the record, but must not read everything again. */
const accountState = atomFamily((providerId: string) =>
  selectAtom(
    providerByIdState(providerId),
    (record) => record,
    (a, b) => a?.id === b?.id && a?.username === b?.username,
  ),
);

const calendarsState = atomFamily((providerId: string) =>
  createReadingAtom(async (get) => {
    const record = get(accountState(providerId));
    const authToken = get(authSelectors.authToken);
    get(providerRefreshKeyState(providerId));
    if (!record) throw new Error(`provider with id not found ${providerId}`);
    return reportFailure(record, async () => {
      const { readCalendars } = await readersModule.load();
      return readCalendars(record, authToken);
    });
  }),
);

/** Depends only on the result, so that a repeated request for the list doesn't read the events twice. */
const calendarsValueState = atomFamily((providerId: string) =>
  atom((get) => get(calendarsState(providerId)).value),
);

async function reportFailure<Result>(
  { provider }: CalendarProviderRecord,
  read: () => Promise<Result>,
  signal?: AbortSignal,
): Promise<Result> {
  try {
    return await read();
  } catch (error) {
    signal?.throwIfAborted();
    VelmoErrorReporter.addBreadcrumb({
      type: 'calendarSelector',
      message: 'Failed to fetch provider calendars/events',
      data: { provider },
    });
    VelmoErrorReporter.captureException(error);
    throw error;
  }
}

type EventsKey = readonly [providerId: string, calendarId: string, ...range: DayRange];

/** The keys are JSON, because comparing objects would take longer with each month that has been shown. */
const eventsState = atomFamily((key: string) => {
  const [providerId, calendarId, ...range] = JSON.parse(key) as EventsKey;
  return createReadingAtom(async (get, signal) => {
    const source = get(calendarsValueState(providerId));
    const record = get(accountState(providerId));
    get(calendarIdRefreshKeyState(calendarId));
    if (!source || !record) return [];
    return reportFailure(record, () => source.readEvents(calendarId, range, signal), signal);
  });
});

const getEventsState = (...key: EventsKey) => eventsState(JSON.stringify(key));

const createRangeFamily = <Value>(create: (providerId: string, range: DayRange) => Atom<Value>) => {
  const family = atomFamily((key: string) => {
    const [providerId, ...range] = JSON.parse(key) as [string, ...DayRange];
    return create(providerId, range);
  });
  return {
    get: (providerId: string, range: DayRange) => family(JSON.stringify([providerId, ...range])),
    family,
  };
};

const toInterval = ([first, last]: DayRange) => ({
  start: parseLocalDay(first)?.getTime() ?? Number.NaN,
  end: endOfDay(parseLocalDay(last) ?? Number.NaN).getTime(),
});

const providerData = createRangeFamily((providerId, range) =>
  atom((get): ProviderCalendarData => {
    const record = get(providerByIdState(providerId));
    if (!record) throw new Error(`provider with id not found ${providerId}`);
    const list = get(calendarsState(providerId));
    const calendars = list.value?.calendars ?? [];
    const hidden = new Set(record.config?.disabledCalendars);
    const visible = calendars.filter(({ id }) => !hidden.has(id));
    const readings = visible.map(({ id }) => ({ id, ...get(getEventsState(providerId, id, ...range)) }));
    get(systemTimeZoneState);
    const events = readings.flatMap(({ value }) => value ?? []).map(withCurrentMidnights);
    const overrides = get(myCalendarEventOverridesState);
    const requestTimes = new Map(readings.map(({ id, requestedAt }) => [id, requestedAt]));
    const moved = getMovedEvents(events, overrides, toInterval(range), (event) =>
      event.providerRecordId === providerId ? requestTimes.get(event.calendarId) : undefined,
    );
    const failedCalendarIds = readings.filter(({ error }) => error !== null).map(({ id }) => id);
    return {
      record,
      loading: list.isLoading || readings.some(({ isLoading }) => isLoading),
      calendars,
      events: [...applyEventOverrides(events, overrides), ...moved],
      unreadCalendarIds: readings.filter(({ value }) => value === null).map(({ id }) => id),
      failedCalendarIds,
      hasFailed: list.error !== null || failedCalendarIds.length > 0,
    };
  }),
);

/** The calendars and events of one account in a range of days. */
export const eventsByProviderIdSelector = ({ providerId, range }: { providerId: string; range: DayRange }) =>
  providerData.get(providerId, range);

/** Returns the days of a month view: whole weeks from the date's week to the end of its month. */
export function calculateCurrentMonthViewRange(date: Date | number, isoWeekStartDay: IsoWeekday): DayRange {
  const options = toWeekOptions(isoWeekStartDay);
  return [
    formatDay(startOfWeek(date, options).getTime()),
    formatDay(endOfWeek(endOfMonth(date), options).getTime()),
  ];
}

const monthDataFamily = atomFamily((key: string) => {
  const range = JSON.parse(key) as DayRange;
  return atom((get): MyCalendarData => {
    const result = get(myCalendarProvidersState).map(({ id }) =>
      get(eventsByProviderIdSelector({ providerId: id, range })),
    );
    return { loading: result.some(({ loading }) => loading), result };
  });
});

/** The calendars and events of all accounts in the days of a month view. */
const calendarDataByMonthViewRangeState = (range: DayRange) => monthDataFamily(JSON.stringify(range));

/** The calendars and events of all accounts in the month of a day. The months around it are read ahead. */
const monthWithNeighboursState = atomFamily((key: string) => {
  const [isoWeekStartDay, month] = JSON.parse(key) as [IsoWeekday, ...DayRange];
  const getMonth = (offset: number) => {
    // Not kept with the atom, which outlives a change of the time zone.
    const firstDay = parseLocalDay(month) ?? Number.NaN;
    return calendarDataByMonthViewRangeState(
      calculateCurrentMonthViewRange(addMonths(firstDay, offset), isoWeekStartDay),
    );
  };
  return atom((get) => {
    const data = get(getMonth(0));
    // The month on screen comes first.
    if (!data.loading) for (const offset of [1, -1]) get(getMonth(offset));
    return data;
  });
});

export interface MyCalendarEventsKey {
  readonly isoWeekStartDay: IsoWeekday;
  /** As "yyyy-MM-dd". */
  readonly startDateString: string;
}

export const getMonthStart = (day: string) =>
  formatDay(startOfMonth(parseLocalDay(day) ?? Number.NaN).getTime());
const getMonthEnd = (day: string) => formatDay(endOfMonth(parseLocalDay(day) ?? Number.NaN).getTime());

export const myCalendarEventsState = ({ isoWeekStartDay, startDateString: day }: MyCalendarEventsKey) =>
  monthWithNeighboursState(JSON.stringify([isoWeekStartDay, getMonthStart(day), getMonthEnd(day)]));

/** Forgets the events that have been read, except those of ranges that overlap the given one. */
export function forgetOtherMonths([first, last]: DayRange): void {
  const isOther = (_createdAt: number, key: string) => {
    const [rangeStart = '', rangeEnd = ''] = (JSON.parse(key) as string[]).slice(-2);
    return rangeEnd < first || rangeStart > last;
  };
  // An atom keeps the atoms that it reads, so a family that was left out would keep the events of all others.
  for (const family of [eventsState, providerData.family, monthDataFamily, monthWithNeighboursState]) {
    family.setShouldRemove(isOther);
    family.setShouldRemove(null);
  }
}

/** Forgets everything about the accounts of the user who signs out. */
export const forgetCalendarsAtom = atom(null, (_get, set) => {
  set(myCalendarProvidersState, []);
  set(myCalendarEventOverridesState, new Map());
  const families = [
    calendarsState,
    eventsState,
    providerData.family,
    monthDataFamily,
    monthWithNeighboursState,
  ];
  for (const family of families) {
    family.setShouldRemove(() => true);
    family.setShouldRemove(null);
  }
});

/** Pairs of an account's ID and the ID of one of its calendars that the user has hidden. */
export const myCalendarHiddenCalendarsState = atom((get) =>
  get(myCalendarProvidersState).flatMap(({ id, config }) =>
    (config?.disabledCalendars ?? []).map((calendarId): [string, string] => [id, calendarId]),
  ),
);

/** For each account's ID, whether birthdays are shown. */
export const myCalendarBirthdayCalendarsState = atom(
  (get) =>
    new Map(get(myCalendarProvidersState).map(({ id, config }) => [id, config?.showBirthdays !== false])),
);
