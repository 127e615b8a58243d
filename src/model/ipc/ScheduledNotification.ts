import type { NotificationType } from '../enums/NotificationType';

/** A local notification. One with the id of a scheduled one replaces it. */
export interface ScheduledNotification {
  id: string;
  type: NotificationType;
  title: string;
  body?: string;
  /** An image address. */
  icon?: string | null;
  /** What a click needs to know, by type. */
  meta?: Record<string, unknown>;
  /** Epoch milliseconds; one that is shown at once has none. */
  dueDate?: number;
}
