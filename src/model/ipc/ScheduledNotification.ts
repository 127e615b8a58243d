import type { NotificationType } from '../enums/NotificationType';

/** A local notification. Scheduling one with an existing ID replaces the existing notification. */
export interface ScheduledNotification {
  id: string;
  type: NotificationType;
  title: string;
  body?: string;
  /** An image URL. */
  icon?: string | null;
  /** Data for the click handler. Its shape depends on `type`. */
  meta?: Record<string, unknown>;
  /** In epoch milliseconds. Omit it to show the notification immediately. */
  dueDate?: number;
  /**
   * When it becomes pointless, in epoch milliseconds. It is dropped if the computer was asleep from before `dueDate` until
   * then.
   */
  expiresAt?: number;
}

export interface NotificationShowRequest {
  isMuted: boolean;
  notification: ScheduledNotification;
}

export type NotificationClick = Pick<ScheduledNotification, 'id' | 'type' | 'meta'>;
