import { format } from 'date-fns';
import { addDays } from './EventStore';
import { getSystemZone, type ZonedText } from './iCalendar';

export interface SamplePerson {
  readonly name: string;
  readonly email: string;
}

export interface SampleEvent {
  /** Part of the event's ID. */
  readonly key: string;
  readonly calendar: 'main' | 'other';
  readonly summary: string;
  /** Counted from today. */
  readonly day: number;
  /** Absent for an all-day event. */
  readonly time?: readonly [start: string, end: string];
  /** The length of an all-day event. */
  readonly days?: number;
  /** Repeats the event every week, and moves one occurrence to another time. */
  readonly weekly?: { readonly movedDay: number; readonly movedTime: readonly [start: string, end: string] };
  readonly location?: string;
  readonly description?: string;
  readonly guests?: readonly SamplePerson[];
  /** The first guest has invited the user, who hasn't answered yet. */
  readonly isInvitation?: boolean;
  readonly hasMeeting?: boolean;
}

const ILSE = { name: 'Ilse Maertens', email: 'ilse@example.com' };
const TOMASZ = { name: 'Tomasz Krol', email: 'tomasz@example.com' };
const SORA = { name: 'Sora Okafor', email: 'sora@example.com' };
const MARIT = { name: 'Marit Lindqvist', email: 'marit@example.com' };

export const SAMPLE_EVENTS: Readonly<Record<'google' | 'microsoft' | 'apple', readonly SampleEvent[]>> = {
  google: [
    {
      key: 'glaze',
      calendar: 'main',
      summary: 'Glaze review',
      day: 0,
      time: ['11:00', '12:00'],
      description: 'Bring the celadon tiles from the second firing.',
      guests: [ILSE, SORA],
      hasMeeting: true,
    },
    {
      key: 'lunch',
      calendar: 'main',
      summary: 'Studio lunch',
      day: -27,
      time: ['12:30', '13:30'],
      location: 'The long table',
      weekly: { movedDay: 8, movedTime: ['13:00', '14:00'] },
    },
    {
      key: 'photos',
      calendar: 'main',
      summary: 'Photographs for the catalogue',
      day: 1,
      time: ['14:00', '17:00'],
      location: 'Studio B, Kaaistraat 12, Ghent',
    },
    // At any hour, today has an event that isn't over.
    { key: 'window', calendar: 'other', summary: 'Our bowls in the gallery window', day: -2, days: 5 },
    { key: 'fair', calendar: 'other', summary: 'Ceramics fair', day: 3, days: 2, location: 'Ghent' },
    {
      key: 'opening',
      calendar: 'main',
      summary: 'Plan the gallery opening',
      day: 2,
      time: ['10:00', '10:45'],
      guests: [TOMASZ, ILSE],
      isInvitation: true,
    },
  ],
  microsoft: [
    {
      key: 'class',
      calendar: 'main',
      summary: 'Wheel class for beginners',
      day: -26,
      time: ['18:30', '20:30'],
      location: 'Academy, room 14',
      weekly: { movedDay: 9, movedTime: ['17:00', '19:00'] },
    },
    {
      key: 'clay',
      calendar: 'main',
      summary: 'Clay order for the spring term',
      day: 0,
      time: ['15:00', '15:30'],
      guests: [SORA],
      hasMeeting: true,
    },
    {
      key: 'kiln',
      calendar: 'main',
      summary: 'Watch the kiln cool down',
      day: 0,
      time: ['21:00', '23:45'],
      location: 'Studio',
    },
    { key: 'accounts', calendar: 'other', summary: 'Course fees are due', day: 4, days: 1 },
    {
      key: 'staff',
      calendar: 'main',
      summary: 'Staff meeting',
      day: 1,
      time: ['09:00', '10:00'],
      description: 'The timetable for next term.',
      guests: [TOMASZ],
      isInvitation: true,
    },
  ],
  apple: [
    {
      key: 'swimming',
      calendar: 'main',
      summary: 'Swimming lesson',
      day: -28,
      time: ['16:30', '17:15'],
      location: 'Van Eyck pool',
      weekly: { movedDay: 7, movedTime: ['17:30', '18:15'] },
    },
    {
      key: 'marit',
      calendar: 'main',
      summary: 'Call with Aunt Marit',
      day: 1,
      time: ['19:00', '19:30'],
      guests: [MARIT],
      hasMeeting: true,
    },
    { key: 'weekend', calendar: 'other', summary: 'Weekend at the lake', day: 5, days: 3 },
    {
      key: 'school',
      calendar: 'main',
      summary: 'Parents’ evening',
      day: 3,
      time: ['18:00', '19:00'],
      guests: [MARIT],
      isInvitation: true,
    },
  ],
};

/** Returns the start and end of the event on the given day, counted from `now`. */
export function getSampleTimes(
  { time, days = 1 }: SampleEvent,
  now: Date,
  day: number,
  zone = getSystemZone(),
): { start: ZonedText; end: ZonedText } {
  const date = addDays(format(now, 'yyyy-MM-dd'), day);
  if (!time) return { start: { dt: date, zone }, end: { dt: addDays(date, days), zone } };
  const [start, end] = time.map((clock) => ({ dt: `${date}T${clock}:00`, zone }));
  return { start: start as ZonedText, end: end as ZonedText };
}

/** Returns the rule of a weekly event. */
export function getSampleRule(start: ZonedText): string {
  const day = ['SU', 'MO', 'TU', 'WE', 'TH', 'FR', 'SA'][new Date(start.dt.slice(0, 10)).getUTCDay()];
  return `FREQ=WEEKLY;BYDAY=${day};INTERVAL=1`;
}
