import { Cleanup } from '../../base/Cleanup';
import type { VelmoI18n } from '../../i18n/VelmoI18n';
import { CARD_REMINDER_MAX_COUNT } from '../../model/config/limits';
import { NotificationType } from '../../model/enums/NotificationType';
import type { CardRecord } from '../../model/records/CardRecord';
import { calcReminderNotificationTimesForCard } from './calcReminderNotificationTimesForCard';
import { getReminderContent } from './getReminderContent';
import type { NotificationManager } from './NotificationManager';

const CARD_REMINDER_NOTIFICATION_PREFIX = 'cardReminder-';

interface Options {
  i18n: VelmoI18n;
  manager: NotificationManager;
  onCardNotificationClick(meta: { cardId: string }): void;
}

const getReminderNotificationIdForCardId = (cardId: string, index: number) =>
  `${CARD_REMINDER_NOTIFICATION_PREFIX}${cardId}-${index}`;

/** Schedules the reminders of cards and reports clicks on them. */
export class CardReminderNotificationManager {
  static create(options: Options): CardReminderNotificationManager {
    const reminders = new CardReminderNotificationManager(options);
    reminders._cleanup.add(
      options.manager.addNotificationClickListener(({ type, meta }) => {
        if (type !== NotificationType.CARD_REMINDER || typeof meta?.cardId !== 'string') return;
        options.onCardNotificationClick({ cardId: meta.cardId });
      }),
    );
    return reminders;
  }

  private readonly _cleanup = new Cleanup();

  constructor(private readonly _options: Options) {}

  updateCardReminders(card: CardRecord, boardId: string): void {
    this.cancelCardReminders(card.id);
    // A reminder beyond the limit could never be cancelled.
    const times = calcReminderNotificationTimesForCard(card).slice(0, CARD_REMINDER_MAX_COUNT);
    for (const [index, dueDate] of times.entries()) {
      this._options.manager.scheduleNotification({
        id: getReminderNotificationIdForCardId(card.id, index),
        type: NotificationType.CARD_REMINDER,
        dueDate,
        createContent: () => ({
          ...getReminderContent(this._options.i18n, card.name),
          meta: { cardId: card.id, boardId },
        }),
      });
    }
  }

  cancelCardReminders(cardId: string): void {
    for (let index = 0; index < CARD_REMINDER_MAX_COUNT; index++) {
      this._options.manager.cancelNotification(getReminderNotificationIdForCardId(cardId, index));
    }
  }

  destroy(): void {
    this._cleanup.run();
  }
}
