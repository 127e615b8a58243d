import { getOutsideOrigin } from '../../../../model/config/getOutsideOrigin';

const getCalendarUrl = (path: string) => `${getOutsideOrigin('google')}/calendar/v3/${path}`;

const getEventsListUrl = (calendarId: string) =>
  getCalendarUrl(`calendars/${encodeURIComponent(calendarId)}/events`);

const getSingleEvent = (calendarId: string, eventId: string) =>
  `${getEventsListUrl(calendarId)}/${encodeURIComponent(eventId)}`;

export const GoogleCalendarApiUrls = {
  getCalendarList: () => getCalendarUrl('users/me/calendarList'),
  getColors: () => getCalendarUrl('colors'),
  getEventsListUrl,
  getCreateEventUrl: getEventsListUrl,
  getSingleEvent,
  getPatchEventUrl: getSingleEvent,
  getUpdateEventUrl: getSingleEvent,
  getMoveEventUrl: (calendarId: string, eventId: string) => `${getSingleEvent(calendarId, eventId)}/move`,
  getUserProfile: (person = 'me', fields = 'emailAddresses') =>
    `${getOutsideOrigin('google-people')}/v1/people/${person}?personFields=${fields}`,
};

export function createHeaders(accessToken: string): Record<string, string> {
  return {
    Authorization: `Bearer ${accessToken}`,
    Accept: 'application/json',
    'Content-Type': 'application/json',
  };
}
