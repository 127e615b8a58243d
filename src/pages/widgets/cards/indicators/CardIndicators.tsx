/*
 * Builds the full-size status row of a card from the card record, its counts and its dates. One
 * `now` value is used both for the due date's tone and for picking the reminders that are still
 * ahead, so the two agree within a render. An entry is left out when its data is empty, and the
 * dates and recurrence both depend on a due date. The attachments entry is always mounted and
 * decides for itself, because an upload can show before the card has a saved attachment.
 */
import { memo } from 'react';
import type { CardRecord } from '../../../../model/records/CardRecord';
import { useSyncCardCounts } from '../../../data/cards/useSyncCardCounts';
import { useNow2 } from '../../../kit/hooks/useNow2';
import { useCardDates } from '../../cardDates/useCardDates';
import { UploadingAttachmentsIndicator } from './AttachmentsIndicator';
import { CardDatesIndicator } from './CardDatesIndicator';
import { CardOwnersIndicator } from './CardOwnersIndicator';
import {
  ChecklistIndicator,
  hasUnread,
  RecurrenceIndicator,
  RemindersIndicator,
  UnreadIndicator,
} from './statusIndicators';
import { useCardFutureReminders } from './useCardFutureReminders';
import './CardIndicators.css';

const MAX_AVATARS = 6;

export interface CardIndicatorsProps {
  model: CardRecord;
  /**
   * Affects the dates and the assignees. The unread button works without it.
   */
  isEditable: boolean;
  /** Closes the date picker, for example when a drag starts. */
  disabled?: boolean | undefined;
  tabIndex?: number | undefined;
  /**
   * Called when the unread button is clicked.
   */
  openActivity: () => void;
}

/** The status row of a card's tile. It takes no space if it has nothing to show. */
export const CardIndicators = memo(function CardIndicators({
  model,
  isEditable,
  disabled,
  tabIndex,
  openActivity,
}: CardIndicatorsProps) {
  const { id } = model;
  const now = useNow2();
  const counts = useSyncCardCounts(id);
  // Carries the start date, due date, recurrence and user reminders together, so the same object
  // feeds the date indicator and the reminder query.
  const dates = useCardDates(model);
  const { dueDate, recurrence } = dates;
  // The result is memoized on `now` too, so a reminder drops out once a newer `now` has passed it.
  const reminders = useCardFutureReminders({ ...dates, now });
  return (
    <div className="CardIndicators">
      {dueDate && (
        <CardDatesIndicator
          cardId={id}
          isChecked={model.isChecked}
          dates={dates}
          now={now}
          isEditable={isEditable}
          disabled={disabled}
          tabIndex={tabIndex}
        />
      )}
      {dueDate && recurrence && <RecurrenceIndicator dueDate={dueDate} recurrence={recurrence} />}
      <UploadingAttachmentsIndicator cardId={id} count={counts.attachmentsCount} />
      {counts.checklistsCount > 0 && <ChecklistIndicator counts={counts} />}
      {reminders.length > 0 && <RemindersIndicator reminders={reminders} />}
      {hasUnread(model) && (
        <UnreadIndicator
          mentionCount={model.unreadChatMentionCount}
          tabIndex={tabIndex}
          openActivity={openActivity}
        />
      )}
      {model.owners.length > 0 && (
        <span className="CardIndicators__owners">
          <CardOwnersIndicator
            card={model}
            isEditable={isEditable}
            tabIndex={tabIndex}
            maxMembers={MAX_AVATARS}
          />
        </span>
      )}
    </div>
  );
});
