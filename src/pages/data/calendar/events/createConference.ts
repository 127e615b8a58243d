import type { ZoomMeeting } from '../../integrations/integrationRequests';
import type { CalendarConferenceRecord } from '../records/CalendarEventRecord';
import type { CalendarProvider } from '../records/CalendarProviderRecord';
import type { EventUpdatePayload } from '../records/EventFormPayload';
import type { EventConference } from './EventWriter';

interface PreparedEvent<Payload> {
  readonly payload: Payload;
  readonly conference: EventConference;
}

function createZoomRecord({ join_url: uri }: ZoomMeeting): CalendarConferenceRecord {
  const label = uri.replace('https://', '');
  return { solutionName: 'Zoom', entries: [{ type: 'video', label, uri, pin: null }] };
}

/**
 * Creates the Zoom meeting that a payload asks for, and puts the meeting where the provider shows it. Other
 * services' meetings are created by the provider. `current` is the event's existing conference.
 */
export async function createConference<Payload extends EventUpdatePayload>(
  provider: CalendarProvider,
  payload: Payload,
  createZoomMeeting: (topic: string) => Promise<ZoomMeeting>,
  current: CalendarConferenceRecord | null = null,
): Promise<PreparedEvent<Payload>> {
  const { meetingSolution: solution, summary = '', description = '' } = payload;
  const meeting = solution === 'zoom' ? await createZoomMeeting(summary) : null;
  switch (provider) {
    case 'google': {
      if (!solution) return { payload, conference: { record: null } };
      const google = meeting
        ? {
            provider: 'zoom' as const,
            id: String(meeting.id),
            joinUrl: meeting.join_url,
            password: meeting.password ?? '',
          }
        : { provider: solution, requestId: crypto.randomUUID() };
      return { payload, conference: { google, record: null } };
    }
    case 'microsoft': {
      if (!meeting) return { payload, conference: { record: null } };
      const text = `${description}\nJoin Zoom\n${meeting.join_url}`;
      return {
        payload: { ...payload, description: text, meetingSolution: undefined },
        conference: { record: createZoomRecord(meeting) },
      };
    }
    case 'apple': {
      const record = meeting ? createZoomRecord(meeting) : current;
      // The link is part of the description, which must therefore be written too.
      return { payload: meeting ? { ...payload, description } : payload, conference: { record } };
    }
  }
}
