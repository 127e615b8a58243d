import type { VelmoI18n } from '../../i18n/VelmoI18n';
import reminderIconSrc from './reminderIcon.png?inline';

/** The text and icon of a reminder for a task or card with the given title. */
export function getReminderContent(i18n: VelmoI18n, title: string) {
  return {
    title: i18n.formatMessage('_.notifications.task.title', { title }),
    body: i18n.formatMessage('_.notifications.task.body'),
    icon: reminderIconSrc,
  };
}
