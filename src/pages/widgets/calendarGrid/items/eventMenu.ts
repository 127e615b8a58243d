import type { CalendarEventRecord } from '../../../data/calendar/records/CalendarEventRecord';

/** Returns the address of the event's video meeting. It comes from other people, so use `openWebUrl`. */
export function getJoinUrl({ conference }: CalendarEventRecord): string | undefined {
  return conference?.entries.find(({ type }) => type === 'video')?.uri;
}

/** Whether there is anything that the event's context menu could offer. */
export function hasEventMenu(event: CalendarEventRecord): boolean {
  return event.editable || !!event.responseRequested || !!getJoinUrl(event);
}
