/*
 * Binds the generic date button and its picker to one card. The caller passes in the dates to
 * show, changes from the picker go out through the update hook under the card's ID, and opening
 * the picker is tracked.
 */
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { type CardDates, useSyncUpdateCardDates } from '../../../data/cards/useSyncUpdateCardDates';
import { CardIndicatorDueDate, type CardIndicatorDueDateProps } from './CardIndicatorDueDate';

interface CardDatesIndicatorProps
  extends Pick<
    CardIndicatorDueDateProps,
    'isChecked' | 'displayedDate' | 'hasIcon' | 'buttonClassName' | 'emptyContent'
  > {
  cardId: string;
  dates: CardDates;
  now: number;
  isEditable: boolean;
  disabled: boolean | undefined;
  tabIndex?: number | undefined;
}

/** The date indicator for a card's own dates, which writes the picker's changes to the card. */
export function CardDatesIndicator({ dates, ...props }: CardDatesIndicatorProps) {
  // Read without removing it from `props`, because the spread below has to pass `cardId` on as
  // well.
  const { cardId } = props;
  const analytics = useAnalytics();
  const updateDates = useSyncUpdateCardDates();
  return (
    <CardIndicatorDueDate
      {...props}
      {...dates}
      showDuration
      onChange={(changed) => updateDates(cardId, changed)}
      onDueDateOpen={() => analytics?.track('card_time_date_picker_tapped', { extra_str1: cardId })}
    />
  );
}
