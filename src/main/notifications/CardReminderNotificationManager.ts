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
  onCardNotificationClick(meta: { cardId: string; boardId: string }): void;
}

export interface CardOnBoard {
  readonly card: CardRecord;
  readonly boardId: string;
}

const getReminderNotificationIdForCardId = (cardId: string, index: number) =>
  `${CARD_REMINDER_NOTIFICATION_PREFIX}${cardId}-${index}`;

/** Schedules the reminders of cards and reports clicks on them. */
export class CardReminderNotificationManager {
  static create(options: Options): CardReminderNotificationManager {
    const reminders = new CardReminderNotificationManager(options);
    reminders._cleanup.add(
      options.manager.addNotificationClickListener(({ type, meta }) => {
        if (type !== NotificationType.CARD_REMINDER) return;
        const { cardId, boardId } = meta ?? {};
        if (typeof cardId !== 'string' || typeof boardId !== 'string') return;
        options.onCardNotificationClick({ cardId, boardId });
      }),
    );
    return reminders;
  }

  private readonly _cleanup = new Cleanup();

  constructor(private readonly _options: Options) {}

  updateCardsReminderNotifications(cards: Iterable<CardOnBoard>): void {
    for (const each of cards) this._update(each);
  }

  /** Call when only the names have changed, so that snoozed reminders still ring. */
  renameCardsReminderNotifications(cards: Iterable<CardOnBoard>): void {
    for (const { card } of cards) {
      const { title } = getReminderContent(this._options.i18n, card.name);
      for (let index = 0; index < CARD_REMINDER_MAX_COUNT; index++) {
        this._options.manager.renameNotification(getReminderNotificationIdForCardId(card.id, index), title);
      }
    }
  }

  cancelCardsReminderNotifications(cardIds: Iterable<string>): void {
    for (const cardId of cardIds) {
      for (let index = 0; index < CARD_REMINDER_MAX_COUNT; index++) {
        this._options.manager.cancelNotification(getReminderNotificationIdForCardId(cardId, index));
      }
    }
  }

  destroy(): void {
    this._cleanup.run();
  }

  private _update({ card, boardId }: CardOnBoard): void {
    this.cancelCardsReminderNotifications([card.id]);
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
}
