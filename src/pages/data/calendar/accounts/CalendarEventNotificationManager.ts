import { isEqual, pick } from 'es-toolkit';
import type { VelmoDesktopBridge } from '../../../../bridge/createVelmoDesktopBridge';
import { formatDateAs } from '../../../../i18n/formatting/formatDateAs';
import type { VelmoI18n } from '../../../../i18n/VelmoI18n';
import { NotificationType } from '../../../../model/enums/NotificationType';
import type { CalendarEventRecord, LocalDateParts } from '../records/CalendarEventRecord';
import eventIconSrc from './eventIcon.png?inline';

/** How long before an event its notification appears, in milliseconds. */
const EVENT_NOTICE = 10 * 60_000;

/** The data that is stored in a notification. */
export interface CalendarEventNotificationMeta {
  readonly calendarId: string;
  readonly eventId: string;
  /** The link of the video meeting. It comes from whoever created the event. */
  readonly joinUri?: string;
}

/** What a notification depends on. */
const ANNOUNCED_FIELDS = ['isAllDay', 'start', 'end', 'summary', 'conference'] as const;

type NotificationManager = Pick<
  VelmoDesktopBridge['notificationManager'],
  'scheduleNotification' | 'cancelNotification' | 'cancelAllNotification' | 'addNotificationClickListener'
>;

interface Options {
  readonly i18n: Pick<VelmoI18n, 'formatMessage' | 'locale' | 'momentParams'>;
  readonly manager: NotificationManager;
  readonly onNotificationClick: (meta: CalendarEventNotificationMeta) => void;
}

function createNotificationId(calendarId: string, eventId: string): string {
  return `calendar-event:${encodeURIComponent(calendarId)}:${encodeURIComponent(eventId)}`;
}

const toTime = ({ year, month, date, hour, minute }: LocalDateParts) =>
  new Date(year, month, date, hour, minute).getTime();

export function formatCalendarEventNotificationManagerBodyMessage(
  i18n: Options['i18n'],
  start: LocalDateParts,
  end: LocalDateParts | null,
): string {
  const format = (parts: LocalDateParts) => formatDateAs(toTime(parts), i18n.momentParams.time, i18n.locale);
  const startTime = format(start);
  const isSameDay = end?.year === start.year && end.month === start.month && end.date === start.date;
  return end && isSameDay
    ? i18n.formatMessage('_.notifications.event.body', { startTime, endTime: format(end) })
    : i18n.formatMessage('_.notifications.event.body-start-only', { startTime });
}

/** Announces events before they start. The main process holds and shows the notifications. */
export class CalendarEventNotificationManager {
  static create(options: Options): CalendarEventNotificationManager {
    const notifications = new CalendarEventNotificationManager(options);
    notifications._release = options.manager.addNotificationClickListener(({ type, meta }) => {
      if (type === NotificationType.CALENDAR_EVENT && meta) {
        options.onNotificationClick(meta as unknown as CalendarEventNotificationMeta);
      }
    });
    return notifications;
  }

  private _release = () => {};
  /** What `replaceNotifications` has scheduled last, by notification ID. Null until then. */
  private _announced: ReadonlyMap<string, CalendarEventRecord> | null = null;

  constructor(private readonly _options: Options) {}

  /** Announces exactly these events. A notification that stays the same also keeps its snooze. */
  replaceNotifications(events: readonly CalendarEventRecord[]): void {
    // An earlier page may have left notifications.
    if (!this._announced) this._options.manager.cancelAllNotification();
    const previous = this._announced ?? new Map<string, CalendarEventRecord>();
    const next = new Map(events.map((event) => [createNotificationId(event.calendarId, event.id), event]));
    this._announced = next;
    for (const id of previous.keys()) if (!next.has(id)) this._options.manager.cancelNotification(id);
    for (const [id, event] of next) {
      const known = previous.get(id);
      if (known && isEqual(pick(known, ANNOUNCED_FIELDS), pick(event, ANNOUNCED_FIELDS))) continue;
      if (known) this._options.manager.cancelNotification(id);
      this._setNotification(event);
    }
  }

  updateNotifications(_calendarId: string, events: readonly CalendarEventRecord[]): void {
    for (const event of events) this._setNotification(event);
  }

  cancelNotifications(calendarId: string, eventIds: readonly string[]): void {
    for (const id of eventIds) this._options.manager.cancelNotification(createNotificationId(calendarId, id));
  }

  /** Leaves the reminders of tasks and cards alone. */
  cancelAllNotifications(): void {
    this._announced = null;
    this._options.manager.cancelAllNotification();
  }

  destroy(): void {
    this._release();
  }

  private _setNotification(event: CalendarEventRecord): void {
    const { calendarId, id: eventId, isAllDay, start, end, summary, conference } = event;
    if (isAllDay || !start) {
      this.cancelNotifications(calendarId, [eventId]);
      return;
    }
    const { i18n, manager } = this._options;
    const joinUri = conference?.entries.find(({ type }) => type === 'video')?.uri;
    manager.scheduleNotification({
      id: createNotificationId(calendarId, eventId),
      type: NotificationType.CALENDAR_EVENT,
      meta: { calendarId, eventId, ...(joinUri && { joinUri }) },
      icon: eventIconSrc,
      title: i18n.formatMessage('_.notifications.event.titleSoon', { summary }),
      dueDate: toTime(start) - EVENT_NOTICE,
      // After a computer has slept through an event, "starts soon" would be wrong.
      expiresAt: toTime(end ?? start),
      body: formatCalendarEventNotificationManagerBodyMessage(i18n, start, end),
    });
  }
}
