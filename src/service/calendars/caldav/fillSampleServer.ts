import { toInstant } from '../EventStore';
import type { ZonedText } from '../iCalendar';
import { getSampleRule, getSampleTimes, SAMPLE_EVENTS, type SampleEvent } from '../sampleEvents';
import type { BridgeEvent, BridgeTime } from './BridgeEvent';
import { EventFile } from './EventFile';
import type { SampleServer } from './SampleServer';

/** Gives a new sample account two calendars with events around today. */
export function fillSampleServer(server: SampleServer, username: string, now: Date): void {
  const urls = {
    main: server.addCalendar('home', { name: 'Family', color: '#34AADC', order: '1' }),
    other: server.addCalendar('trips', { name: 'Trips', color: '#FF9500', order: '2' }),
  };
  for (const sample of SAMPLE_EVENTS.apple) {
    const event = toBridgeEvent(sample, username, now);
    const file = EventFile.create(event, [username.toLowerCase()], now);
    if (sample.weekly) {
      const { movedDay, movedTime } = sample.weekly;
      const regularStart = toInstant(getSampleTimes(sample, now, movedDay).start);
      const { start, end } = getSampleTimes({ ...sample, time: movedTime }, now, movedDay);
      const [occurrence] = file.list(regularStart, regularStart + 1);
      if (!occurrence) throw new Error(`"${sample.key}" doesn't take place on day ${movedDay}`);
      file.update({ ...occurrence, start: toBridgeTime(start), end: toBridgeTime(end) }, now);
    }
    server.addFile(`${urls[sample.calendar]}${event.id}.ics`, String(file));
  }
}

function toBridgeTime({ dt, zone }: ZonedText): BridgeTime {
  return { dt: dt.length === 10 ? dt : `${dt}.000`, timezone_id: zone };
}

function toBridgeEvent(sample: SampleEvent, username: string, now: Date): BridgeEvent {
  const { key, summary, description = '', location, guests = [], isInvitation = false } = sample;
  const { start, end } = getSampleTimes(sample, now, sample.day);
  const link = '\n----( video )----\n[Zoom]\nhttps://zoom.example/j/81234567890\n---===---';
  const self = {
    email: username,
    status: isInvitation ? 'NEEDS-ACTION' : 'ACCEPTED',
    is_organizer: !isInvitation,
  };
  const others = guests.map((guest, index) => ({
    ...guest,
    status: 'ACCEPTED',
    is_organizer: isInvitation && index === 0,
  }));
  return {
    id: `sample-${key}`,
    summary,
    description: description + (sample.hasMeeting ? link : ''),
    location,
    rrule: sample.weekly && getSampleRule(start),
    start: toBridgeTime(start),
    end: toBridgeTime(end),
    is_all_day: !sample.time,
    attendees: others.length > 0 ? [self, ...others] : [],
  };
}
