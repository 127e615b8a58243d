import { isEqual } from 'es-toolkit';
import { useSetAtom } from 'jotai';
import { useRef } from 'react';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import type { ZoomMeeting } from '../../integrations/integrationRequests';
import { useCreateZoomMeeting } from '../../integrations/useCreateZoomMeeting';
import { getStatusCode } from '../accounts/CalendarRequestError';
import { thirdPartyCalendarsApi } from '../accounts/thirdPartyCalendarsApi';
import { useShowCalendar } from '../accounts/useShowCalendar';
import { refreshCalendarsAtom } from '../myCalendar/myCalendarData';
import type { CalendarProvider } from '../records/CalendarProviderRecord';
import { findCalendar } from '../records/CalendarRecord';
import type { EventFormPayload } from '../records/EventFormPayload';
import { createConference } from './createConference';
import type { EventConference, WriteOptions } from './EventWriter';
import type { SendUpdatesDecision } from './useCalendarExternalEventOperations';
import { useEventErrorToast } from './useEventErrorToast';
import { useWriteEvent } from './useWriteEvent';

interface CreateExternalEventOptions {
  readonly getSendUpdatesDecision: () => Promise<SendUpdatesDecision>;
  /** Identifies the open form. Another form creates another event, even if the first could not be saved. */
  readonly form?: object;
}

/** Creates events in the connected calendars. */
export function useCreateExternalEvent({ getSendUpdatesDecision, form }: CreateExternalEventOptions) {
  const { calendars } = thirdPartyCalendarsApi.useProviders();
  const records = thirdPartyCalendarsApi.useProviderRecords();
  const { writeEvent, undoWrite } = useWriteEvent();
  const createZoomMeeting = useCreateZoomMeeting();
  const refreshCalendars = useSetAtom(refreshCalendarsAtom);
  const showCalendar = useShowCalendar();
  const showError = useEventErrorToast();
  const lastDraft = useRef<Draft | null>(null);

  /** Resolves with false if the event was not created, so that the form stays open with what the user has typed. */
  const createEvent = useStableCallback(async (payload: EventFormPayload): Promise<boolean> => {
    const calendar = findCalendar(calendars, payload);
    const account = records.find(({ id }) => id === calendar?.providerRecordId);
    try {
      if (!calendar || !account) throw new Error('The account of the calendar is no longer connected');
      const asksForMails = account.provider === 'google' && payload.attendees.length > 0;
      const decision = asksForMails ? await getSendUpdatesDecision() : 'no';
      if (decision === 'cancel') return false;

      const last = lastDraft.current;
      const key = [form, account.id, calendar.id] as const;
      const draft = last && key.every((part, index) => part === last.key[index]) ? last : createDraft(key);
      lastDraft.current = draft;
      // Another form can have been opened in the meantime.
      const forgetDraft = () => {
        if (lastDraft.current === draft) lastDraft.current = null;
      };
      const { prepared, attempts } = await prepare(draft, payload, account.provider);
      draft.sendUpdates = decision === 'yes' ? 'all' : 'none';
      const options = { sendUpdates: draft.sendUpdates, conference: prepared.conference };
      const { signal } = draft.controller;
      signal.throwIfAborted();
      draft.attempts.push(payload);
      try {
        await writeEvent(account, ['create', prepared.payload, options, draft.id, attempts], { signal });
      } catch (error) {
        const status = getStatusCode(error);
        if (status !== undefined && !GATEWAY_ERRORS.includes(status)) draft.attempts.pop();
        // The event was created and then deleted elsewhere, so its ID can't be used any more.
        if (status === CONFLICT) forgetDraft();
        throw error;
      }
      forgetDraft();
      refreshCalendars([calendar.id]);
      showCalendar(calendar);
      return true;
    } catch (error) {
      showError(account?.provider, error, true);
      return false;
    }
  });

  /** Call this when the user discards the form. An event that is still being created then doesn't appear later. */
  const discardEvent = useStableCallback(() => {
    const draft = lastDraft.current;
    lastDraft.current = null;
    if (!draft) return;
    draft.controller.abort();
    const account = records.find(({ id }) => id === draft.key[1]);
    const { attempts, sendUpdates, id } = draft;
    if (account && attempts.length > 0) void undoWrite(account, ['deleteCreated', attempts, sendUpdates, id]);
  });

  return { createEvent, discardEvent };

  /** A meeting is created only once, however often the user has to save. */
  async function prepare(draft: Draft, payload: EventFormPayload, provider: CalendarProvider) {
    const createMeeting = async (topic: string) => {
      draft.zoomMeeting ??= await createZoomMeeting(topic);
      return draft.zoomMeeting;
    };
    const isRepeated = draft.attempts.every((attempt) => isEqual(attempt, payload));
    const prepared = await createConference(provider, payload, createMeeting);
    const key = payload.meetingSolution ?? '';
    const conference = draft.conferences.get(key) ?? prepared.conference;
    draft.conferences.set(key, conference);
    return { prepared: { ...prepared, conference }, attempts: isRepeated ? [] : [...draft.attempts] };
  }
}

const CONFLICT = 409;
/** The provider may have carried out the request although one of these was returned. */
const GATEWAY_ERRORS = [502, 503, 504];

type DraftKey = readonly [form: object | undefined, accountId: string, calendarId: string];

/** An event that the user is trying to create. */
interface Draft {
  readonly key: DraftKey;
  /** The same for each attempt, so that no second event is created if only the response was lost. */
  readonly id: string;
  /** What has been sent without a response. */
  readonly attempts: EventFormPayload[];
  /** Aborted when the user discards the form. */
  readonly controller: AbortController;
  sendUpdates: WriteOptions['sendUpdates'];
  zoomMeeting?: ZoomMeeting;
  /** By the name of the conference service. */
  readonly conferences: Map<string, EventConference>;
}

const createDraft = (key: DraftKey): Draft => ({
  key,
  id: crypto.randomUUID(),
  attempts: [],
  controller: new AbortController(),
  sendUpdates: 'none',
  conferences: new Map(),
});
