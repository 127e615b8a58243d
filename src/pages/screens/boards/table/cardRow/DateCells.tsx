/*
 * Renders the table cells for a card's start date, due date and duration. The two date cells share
 * DateCell and differ only in the column they pass, which picks the displayed date and decides
 * whether status icons appear. Every cell reads its dates through useCardDates, so the duration
 * follows from the same source as the dates beside it.
 */
import { useI18n } from '../../../../../i18n/useI18n';
import { cardDurationHelpers } from '../../../../../model/cards/cardDurationHelpers';
import type { CardRecord } from '../../../../../model/records/CardRecord';
import { useNow2 } from '../../../../kit/hooks/useNow2';
import { preventParentDrag } from '../../../../kit/overlays/preventParentDrag';
import { useCardDates } from '../../../../widgets/cardDates/useCardDates';
import { CardDatesIndicator } from '../../../../widgets/cards/indicators/CardDatesIndicator';
import {
  RecurrenceIndicator,
  RemindersIndicator,
} from '../../../../widgets/cards/indicators/statusIndicators';
import { useCardFutureReminders } from '../../../../widgets/cards/indicators/useCardFutureReminders';
import { useBoardTable } from '../BoardTableContext';
import { renderEmptyDate } from './emptyCells';
import { TableCell } from './TableCell';

interface DateCellProps {
  card: CardRecord;
  isDragging: boolean;
}

/** Shows one of the card's dates. Pressing it opens the date picker and never starts a drag. */
function DateCell({ card, isDragging, column }: DateCellProps & { column: 'startDate' | 'dueDate' }) {
  const { isEditable } = useBoardTable();
  // One time serves both the reminders and the date indicator, so the two agree within a render.
  const now = useNow2();
  const dates = useCardDates(card);
  const { dueDate, recurrence } = dates;
  const reminders = useCardFutureReminders({ ...dates, now });
  // Recurrence and reminders belong to the card as a whole. Showing them only beside the due date
  // avoids repeating them in the start date's cell.
  const hasIcons = column === 'dueDate';
  return (
    <TableCell column={column}>
      <span className="TableCell__content TableCell__content--hasDate" onPointerDown={preventParentDrag}>
        <CardDatesIndicator
          cardId={card.id}
          dates={dates}
          now={now}
          displayedDate={column}
          isEditable={isEditable}
          disabled={isDragging}
          hasIcon={false}
          buttonClassName={dueDate && dates[column] ? 'TableCell__date' : 'TableCell__emptyButton'}
          emptyContent={renderEmptyDate}
        />
        {hasIcons && dueDate && recurrence && (
          <RecurrenceIndicator dueDate={dueDate} recurrence={recurrence} />
        )}
        {hasIcons && reminders.length > 0 && <RemindersIndicator reminders={reminders} />}
      </span>
    </TableCell>
  );
}

/**
 * The column comes after the spread props, so a caller can't override it.
 */
export const StartDateCell = (props: DateCellProps) => <DateCell {...props} column="startDate" />;
export const DueDateCell = (props: DateCellProps) => <DateCell {...props} column="dueDate" />;

export function DurationCell({ card }: DateCellProps) {
  const { formatMessage } = useI18n();
  const { startDate, dueDate } = useCardDates(card);
  // A missing duration counts as 0, and the cell stays empty unless the number is positive. A
  // result of 1 takes the singular message, and 3 takes the general one with daysCount 3.
  const daysCount = cardDurationHelpers.calculateDurationDaysByInfo(startDate, dueDate) ?? 0;
  return (
    <TableCell column="duration">
      {daysCount > 0 &&
        formatMessage(daysCount === 1 ? '_.tasks.durationDays.one' : '_.tasks.durationDays', { daysCount })}
    </TableCell>
  );
}
