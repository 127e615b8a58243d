import { isSameDay } from 'date-fns';
import { isEqual, pick } from 'es-toolkit';
import { useSetAtom } from 'jotai';
import { useRef, useState } from 'react';
import { useUserSettingsIsoWeekStartDay } from '../../../../i18n/formatSettings/useUserSettingsIsoWeekStartDay';
import type { CalendarEventAttendeeStatus } from '../../../../model/enums/CalendarEventAttendeeStatus';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { useCreateZoomMeeting } from '../../integrations/useCreateZoomMeeting';
import { toWeekdayShort } from '../../reminders/cardRecurrence';
import { thirdPartyCalendarsApi } from '../accounts/thirdPartyCalendarsApi';
import { useShowCalendar } from '../accounts/useShowCalendar';
import { type EventOverride, setEventOverrideAtom } from '../myCalendar/eventOverrides';
import { refreshCalendarsAtom } from '../myCalendar/myCalendarData';
import { setOwnResponse } from '../records/attendees';
import { CalendarEventRecord } from '../records/CalendarEventRecord';
import type { CalendarProviderRecord } from '../records/CalendarProviderRecord';
import type { EventFormPayload, EventUpdatePayload } from '../records/EventFormPayload';
import type { ExternalCalendarItem } from '../records/MyCalendarEvent';
import { createConference } from './createConference';
import { getEventChangesAtom, type ShownChange } from './EventChanges';
import type { RecurrenceScope } from './EventOperations';
import type { WriteOptions } from './EventWriter';
import { getMoveScopes } from './getMoveScopes';
import type { EventWriteCall } from './PendingEventWrites';
import { useEventErrorToast } from './useEventErrorToast';
import { useWriteEvent } from './useWriteEvent';

/** Whether Google should send e-mails to the guests, as the user chose. */
export type SendUpdatesDecision = 'yes' | 'no' | 'cancel';

export interface RecurrentEventPendingUpdate {
  readonly item: ExternalCalendarItem;
  readonly payload: EventUpdatePayload;
  /** The scopes to choose from, in order. */
  readonly options: readonly RecurrenceScope[];
  /** Set if the calendar already shows the change, which must then be undone unless it is written. */
  readonly shown?: ShownChange;
}

export type RecurrentEventPendingDelete = Pick<RecurrentEventPendingUpdate, 'item' | 'options'>;

interface EventOperationsScreen {
  /** Asks the user for the scope, and then calls `updateRecurrentEvent`. */
  readonly setRecurrentEventPendingUpdate: (pending: RecurrentEventPendingUpdate) => void;
  /** Asks the user for the scope, and then calls `deleteRecurringEvent`. */
  readonly setRecurrentEventPendingDelete: (pending: RecurrentEventPendingDelete) => void;
  readonly getSendUpdatesDecision: () => Promise<SendUpdatesDecision>;
  /** Whether the event is the open one. */
  readonly isOpen: (event: CalendarEventRecord) => boolean;
  /** Closes the open event. */
  readonly onClose: () => void;
}

/** The steps of an operation on one event. */
interface OperationSteps {
  readonly account: CalendarProviderRecord;
  /** Shows the event as given before it is written, or hides it for null. Unless `keep` follows, this is undone. */
  readonly show: (event: CalendarEventRecord | null) => void;
  /** Resolves with the time at which the writing began. */
  readonly write: (...call: EventWriteCall) => Promise<number>;
  /** Call this once the change is written. The event is shown as given until the provider's copy is newer. */
  readonly keep: (event: EventOverride | null) => void;
}

interface EditionConfig {
  readonly shouldCloseAfterLoading: boolean;
  /** The event to close. */
  readonly event?: CalendarEventRecord;
}

/** Marks an event as changed at the given time, from which on the provider's copy contains the change. */
const withTime = (event: CalendarEventRecord, time: number): EventOverride => ({
  ...event,
  updatedAt: new Date(time).toISOString(),
  writtenAt: Date.now(),
});

/** The event as the calendar shows it until the provider's copy contains the change. */
function createOverride(event: CalendarEventRecord, payload: EventUpdatePayload) {
  const { startDateTime, endDateTime, isAllDay, summary, description, location, attendees } = payload;
  return CalendarEventRecord.create({
    ...event,
    startDateTime: new Date(startDateTime).toISOString(),
    endDateTime: new Date(endDateTime).toISOString(),
    isAllDay: isAllDay ?? event.isAllDay,
    summary: summary ?? event.summary,
    description: description ?? event.description,
    location: location ?? event.location,
    attendees: attendees ?? event.attendees,
    // While the change is being written, it is newer than anything that is read.
    updatedAt: undefined,
  });
}

const TEXTS_AND_GUESTS = ['summary', 'description', 'location', 'attendees'] as const;

/** Leaves out the texts and guests that the user hasn't changed. Somebody else may have changed them meanwhile. */
function omitUnchanged(payload: EventUpdatePayload, event: CalendarEventRecord): EventUpdatePayload {
  const { summary, description, location, attendees, ...others } = payload;
  // The title and the description become a part of the new meeting.
  if (payload.meetingSolution) return payload;
  return {
    ...others,
    ...(summary !== event.summary && { summary }),
    ...(description !== event.description && { description }),
    ...(location !== (event.location ?? '') && { location }),
    ...(!isEqual(attendees, event.attendees) && { attendees }),
  };
}

/**
 * Returns the update that takes back another one. Returns undefined if that isn't possible: a new meeting also changes
 * the description, of which the events of Microsoft contain only the beginning.
 */
function getReverse(
  event: CalendarEventRecord,
  payload: EventUpdatePayload,
  { provider }: CalendarProviderRecord,
): EventUpdatePayload | undefined {
  if (payload.meetingSolution || (provider === 'microsoft' && 'description' in payload)) return undefined;
  const { summary, description, location, attendees } = event;
  const fields = { summary, description, location: location ?? '', attendees };
  return {
    ...pick(
      fields,
      TEXTS_AND_GUESTS.filter((key) => key in payload),
    ),
    startDateTime: Date.parse(event.startDateTime),
    endDateTime: Date.parse(event.endDateTime),
    isAllDay: event.isAllDay,
  };
}

/** While an event is moved to another calendar, it is shown there already, with the same ID. */
const getSeriesId = ({ recurrentId, id }: CalendarEventRecord) => recurrentId ?? id;

/** Returns a function that finds the account that an event belongs to. */
function useEventAccount() {
  const records = thirdPartyCalendarsApi.useProviderRecords();
  return ({ providerRecordId }: Pick<CalendarEventRecord, 'providerRecordId'>) =>
    records.find(({ id }) => id === providerRecordId);
}

/**
 * Changes, moves and deletes events of the connected accounts, and responds to invitations. A change of a single
 * event is visible immediately, and undone if the provider rejects it. A change of a series becomes visible when the
 * calendar is read again. The user sees a message if a change fails.
 */
export function useCalendarExternalEventOperations(screen: EventOperationsScreen) {
  const [written, setWritten] = useState<readonly CalendarEventRecord[]>([]);
  const [isCreating, setIsCreating] = useState(false);
  const [editionConfig, setEditionConfig] = useState<EditionConfig>({ shouldCloseAfterLoading: false });
  const { writeEvent } = useWriteEvent();
  const findAccount = useEventAccount();
  const setOverride = useSetAtom(setEventOverrideAtom);
  const getChanges = useSetAtom(getEventChangesAtom);
  const refreshCalendars = useSetAtom(refreshCalendarsAtom);
  const createZoomMeeting = useCreateZoomMeeting();
  const showCalendar = useShowCalendar();
  const showError = useEventErrorToast();
  const weekStartOn = toWeekdayShort(useUserSettingsIsoWeekStartDay());

  /** What the form of the open event is saving. */
  const save = useRef<AbortController>(undefined);
  const startSave = () => {
    save.current = new AbortController();
    return save.current.signal;
  };

  /** Something else can have been opened while the event was written. */
  const closeAfterLoading = (event: CalendarEventRecord) => {
    if (screen.isOpen(event)) setEditionConfig({ shouldCloseAfterLoading: true, event });
  };

  /** Runs an operation on an event, and tells the user if it fails. Returns whether it succeeded. */
  async function run(
    event: CalendarEventRecord,
    operate: (steps: OperationSteps) => Promise<void>,
  ): Promise<boolean> {
    const account = findAccount(event);
    let shown: ShownChange | undefined;
    setWritten((events) => [...events, event]);
    try {
      if (!account) throw new Error('The account of the event is no longer connected');
      await operate({
        account,
        show: (changed) => {
          shown = getChanges().show(event, changed);
        },
        write: (...call) => writeEvent(account, call),
        keep: (written) => {
          shown?.keep(written);
          shown = undefined;
        },
      });
      return true;
    } catch (error) {
      showError(account?.provider, error);
      return false;
    } finally {
      shown?.undo();
      setWritten((events) => events.toSpliced(events.indexOf(event), 1));
    }
  }

  /** Returns null if the user has given up the change. Only Google lets the user decide about e-mails. */
  async function askSendUpdates(
    account: CalendarProviderRecord,
    event: CalendarEventRecord,
    payload?: EventUpdatePayload,
  ): Promise<WriteOptions['sendUpdates'] | null> {
    const hasGuests = event.attendees.length > 0 || (payload?.attendees?.length ?? 0) > 0;
    if (account.provider !== 'google' || !hasGuests) return 'none';
    const decision = await screen.getSendUpdatesDecision();
    return decision === 'cancel' ? null : decision === 'yes' ? 'all' : 'none';
  }

  const updateSingleEvent = async (
    { entity: event }: ExternalCalendarItem,
    change: EventUpdatePayload,
  ): Promise<void> => {
    const payload = omitUnchanged(change, event);
    // An event that the user opens only after dragging it stays open.
    const wasOpen = screen.isOpen(event);
    const signal = wasOpen ? startSave() : undefined;
    const isDone = await run(event, async ({ account, show, keep }) => {
      show(createOverride(event, payload));
      const sendUpdates = await askSendUpdates(account, event, payload);
      if (!sendUpdates) return;
      const prepared = await createConference(account.provider, payload, createZoomMeeting, event.conference);
      const options = { sendUpdates, conference: prepared.conference };
      const reverse = getReverse(event, payload, account);
      const startedAt = await writeEvent(account, ['update', event, prepared.payload, options], {
        signal,
        undo: reverse && ['update', createOverride(event, payload), reverse, options],
      });
      // The copies of iCloud are as old as the request that read them.
      const isApple = account.provider === 'apple';
      keep(withTime(createOverride(event, prepared.payload), isApple ? Date.now() : startedAt));
      // Another month may have been read before the event was moved there, and an event that the user hasn't moved
      // keeps the time to which somebody else may have moved it.
      const start = Date.parse(event.startDateTime);
      const isMovedInDay = payload.startDateTime !== start && isSameDay(payload.startDateTime, start);
      if (payload.meetingSolution || isApple || !isMovedInDay) refreshCalendars([event.calendarId]);
      if (!wasOpen) return;
      if (payload.meetingSolution) closeAfterLoading(event);
      else if (screen.isOpen(event)) screen.onClose();
    });
    if (!isDone) refreshCalendars([event.calendarId]);
  };

  /** Changes the time of a repeating event. It stays where the user has dropped it while they choose the scope. */
  const moveRecurrentEvent = (pending: RecurrentEventPendingUpdate): void => {
    const { entity: event } = pending.item;
    const shown = getChanges().show(event, createOverride(event, pending.payload));
    screen.setRecurrentEventPendingUpdate({ ...pending, shown });
  };

  const updateRecurrentEvent = async (
    {
      item,
      payload: change,
      shown,
    }: Pick<RecurrentEventPendingUpdate, 'item' | 'payload'> & { shown?: ShownChange | undefined },
    scope: RecurrenceScope,
  ): Promise<void> => {
    const isWritten =
      scope === 'onlyThis'
        ? updateSingleEvent(item, change)
        : updateSeries(item, change, scope, shown !== undefined);
    // By now, the operation itself shows the change.
    shown?.undo();
    await isWritten;
  };

  /** Changes several events of a series. If `isShown` is set, the given one is shown as changed meanwhile. */
  const updateSeries = async (
    { entity: event }: ExternalCalendarItem,
    change: EventUpdatePayload,
    scope: Exclude<RecurrenceScope, 'onlyThis'>,
    isShown: boolean,
  ): Promise<void> => {
    // A series that begins with this event takes over what it has of its own.
    const payload = scope === 'allEvents' ? omitUnchanged(change, event) : change;
    const wasOpen = screen.isOpen(event);
    const signal = wasOpen ? startSave() : undefined;
    await run(event, async ({ account, show, keep }) => {
      if (isShown) show(createOverride(event, payload));
      const sendUpdates = await askSendUpdates(account, event, payload);
      if (!sendUpdates) return;
      const prepared = await createConference(account.provider, payload, createZoomMeeting, event.conference);
      const update = { isAllDay: event.isAllDay, ...prepared.payload };
      const options = { sendUpdates, conference: prepared.conference };
      try {
        const method = scope === 'allEvents' ? 'updateSeries' : 'updateFollowing';
        const startedAt = await writeEvent(account, [method, event, update, options, weekStartOn], {
          signal,
        });
        // Only until the series is read again, in which the event can have another ID.
        if (isShown) keep(withTime(createOverride(event, update), startedAt));
        if (wasOpen) closeAfterLoading(event);
      } finally {
        // Also after a failure, because a part of the change may have been written.
        refreshCalendars([event.calendarId]);
      }
    });
  };

  const handleUpdateEventByForm = async (
    item: ExternalCalendarItem,
    { recurrence, ...fields }: EventFormPayload,
    { recurrenceChanged }: { recurrenceChanged: boolean },
  ): Promise<void> => {
    // A rule that could not be read is null too, and writing null would end the repetition.
    const payload: EventUpdatePayload = recurrenceChanged ? { ...fields, recurrence } : fields;
    if (item.entity.isRecurrent) {
      const scopes = getMoveScopes(Date.parse(item.entity.startDateTime), payload.startDateTime);
      screen.setRecurrentEventPendingUpdate({
        item,
        payload,
        // One event can't have a rule of its own.
        options: recurrenceChanged ? scopes.filter((scope) => scope !== 'onlyThis') : scopes,
      });
    } else if (payload.recurrence) {
      await updateRecurrentEvent({ item, payload }, 'allEvents');
    } else {
      await updateSingleEvent(item, payload);
    }
  };

  const deleteSingleEvent = async ({ entity: event }: ExternalCalendarItem): Promise<void> => {
    await run(event, async ({ account, show, write, keep }) => {
      const sendUpdates = await askSendUpdates(account, event);
      if (!sendUpdates) return;
      show(null);
      await write('delete', event, sendUpdates);
      keep(null);
    });
  };

  const deleteRecurringEvent = async (item: ExternalCalendarItem, scope: RecurrenceScope): Promise<void> => {
    const { entity: event } = item;
    if (scope === 'onlyThis') return deleteSingleEvent(item);
    await run(event, async ({ account, write }) => {
      const sendUpdates = await askSendUpdates(account, event);
      if (!sendUpdates) return;
      const options = { sendUpdates, conference: { record: null } };
      try {
        await write(scope === 'allEvents' ? 'deleteSeries' : 'deleteFollowing', event, options);
      } finally {
        refreshCalendars([event.calendarId]);
      }
    });
  };

  const handleDelete = async (item: ExternalCalendarItem | null | undefined): Promise<void> => {
    screen.onClose();
    if (item?.entity.isRecurrent) {
      const options = ['onlyThis', 'allEvents', 'thisAndFollowing'] as const;
      screen.setRecurrentEventPendingDelete({ item, options });
    } else if (item) {
      await deleteSingleEvent(item);
    }
  };

  /** Only Google can move an event, and only to another calendar of the same account. */
  const handleMoveToCalendar = async (
    { entity: event }: ExternalCalendarItem,
    calendarId: string,
  ): Promise<void> => {
    screen.onClose();
    if (findAccount(event)?.provider !== 'google') return;
    const isMoved = await run(event, async ({ show, write, keep }) => {
      // A whole series moves, whose other events would stay behind.
      if (!event.isRecurrent) show({ ...event, calendarId, updatedAt: undefined });
      await write('move', event, calendarId);
      keep(null);
    });
    // The moved copy is read from the other calendar, from which the event may have been moved before.
    setOverride({ calendarId, id: event.id }, undefined);
    refreshCalendars([event.calendarId, calendarId]);
    if (isMoved) showCalendar({ providerRecordId: event.providerRecordId, id: calendarId });
  };

  const handleResponseStatusChange = async (
    { entity: event }: ExternalCalendarItem,
    status: CalendarEventAttendeeStatus,
  ): Promise<boolean> => {
    const isAnswered = await run(event, async ({ account, show, write, keep }) => {
      const attendees = setOwnResponse(event.attendees, account.name, status);
      const answered = { ...event, attendees, responseStatus: status, updatedAt: undefined };
      show(answered);
      keep(withTime(answered, await write('answer', event, status)));
    });
    refreshCalendars([event.calendarId]);
    return isAnswered;
  };

  return {
    /** Whether an event is being written. */
    eventIsUpdating: written.length > 0 || isCreating,
    /** Whether this event or its series is being written. */
    isBeingWritten: (event: CalendarEventRecord) =>
      written.some((other) => getSeriesId(other) === getSeriesId(event)),
    /** For a screen that writes events itself. */
    setEventIsUpdating: setIsCreating,
    /** If `shouldCloseAfterLoading` is true, the screen closes the open event once nothing is loading. */
    editionConfig,
    setEditionConfig,
    handleUpdateEventByForm: useStableCallback(handleUpdateEventByForm),
    updateSingleEvent: useStableCallback(updateSingleEvent),
    moveRecurrentEvent: useStableCallback(moveRecurrentEvent),
    updateRecurrentEvent: useStableCallback(updateRecurrentEvent),
    /** Call this when the user closes the open event. What its form is still saving is then discarded. */
    discardSave: useStableCallback(() => save.current?.abort()),
    handleDelete: useStableCallback(handleDelete),
    deleteRecurringEvent: useStableCallback(deleteRecurringEvent),
    handleMoveToCalendar: useStableCallback(handleMoveToCalendar),
    handleResponseStatusChange: useStableCallback(handleResponseStatusChange),
  };
}
