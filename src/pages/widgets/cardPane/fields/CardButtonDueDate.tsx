/*
 * Shows the start and due date, reminders, repeat rule and duration of a card on up to two
 * buttons, and edits them in one shared date dialog. The values come in as props and the dialog
 * reports changes through `onChange`, so the only state held here is whether the dialog is open.
 * That flag also triggers the loading of the dialog's module. The section record decides whether a
 * repeat rule can be set, and one `now` is used both for picking the future reminders and inside
 * the dialog, so the two agree on what is past.
 */
import { formatISO } from 'date-fns';
import { Bell, Calendar, Hourglass, Repeat } from 'lucide-react';
import { memo, useRef, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import type { CardDateValue } from '../../../../model/cards/cardDueDate';
import { cardDurationHelpers } from '../../../../model/cards/cardDurationHelpers';
import type { CardDates } from '../../../data/cards/useSyncUpdateCardDates';
import { useSyncQueryModelById } from '../../../data/store/useSyncQueryModelById';
import { CardButton } from '../../../kit/buttons/tools/CardButton';
import { LazyModule, useLazyModule } from '../../../kit/hooks/LazyModule';
import { useNow2 } from '../../../kit/hooks/useNow2';
import { CardRecurrenceText } from '../../cardDates/recurrence/CardRecurrenceText';
import { CardIndicator } from '../../cards/indicators/CardIndicator';
import { CardRemindersTooltip } from '../../cards/indicators/CardRemindersTooltip';
import { useCardFutureReminders } from '../../cards/indicators/useCardFutureReminders';

/**
 * Lives at module level so that all buttons share one loader, and the dialog's code stays out of
 * the bundle that contains the button.
 */
const modalModule = new LazyModule(() => import('../../cardDates/CardDueDateModal'));

/**
 * The dates themselves come from `CardDates`; what is added here only steers what the picker
 * offers and where its changes go.
 */
export interface CardDueDateData extends CardDates {
  /** The card's section. Without it, the picker offers no repeat rule. */
  sectionId?: string | undefined;
  /** Hides the reminders and the repeat rule in the picker. */
  dueDateOnly?: boolean | undefined;
  onChange?: ((dates: CardDates) => void) | undefined;
}

interface CardButtonDueDateProps extends CardDueDateData {
  disabled?: boolean | undefined;
  onOpen?: (() => void) | undefined;
}

/** Shows a card's dates and its duration. Both buttons open the date picker, which is loaded on first use. */
export const CardButtonDueDate = memo(function CardButtonDueDate({
  startDate,
  dueDate,
  recurrence,
  userReminders,
  sectionId,
  dueDateOnly = false,
  disabled = false,
  onChange,
  onOpen,
}: CardButtonDueDateProps) {
  const { formatMessage } = useI18n();
  const now = useNow2();
  // A null ID means no section is looked up. `dueDateOnly` therefore switches off the repeat rule
  // through the missing section, even if the caller passed a `sectionId`.
  const section = useSyncQueryModelById('section', dueDateOnly ? null : (sectionId ?? null));
  // If at least one reminder is still ahead, the button shows a bell with a tooltip instead of the
  // calendar icon.
  const reminders = useCardFutureReminders({ startDate, dueDate, userReminders, now });
  const button = useRef<HTMLButtonElement>(null);
  const [isOpen, setIsOpen] = useState(false);
  // Closes the picker as soon as the card becomes disabled, and keeps it from coming back by
  // itself once the card is enabled again.
  if (disabled && isOpen) setIsOpen(false);
  const modal = useLazyModule(modalModule, isOpen);
  // With 3 days the button shows "start – due" and the second button the plural text. With 1 day
  // only the due date and the singular text appear. If no duration can be calculated the count is
  // 0, which hides the second button.
  const daysCount = cardDurationHelpers.calculateDurationDaysByInfo(startDate, dueDate) ?? 0;
  // Used by both buttons, so `onOpen` is called before the picker opens whichever one was clicked.
  // The picker is anchored to the first button in either case.
  const open = () => {
    onOpen?.();
    setIsOpen(true);
  };

  return (
    <>
      <CardButton
        ref={button}
        disabled={disabled}
        isEmptyState={!dueDate}
        icon={
          reminders.length > 0 ? (
            <CardRemindersTooltip reminders={reminders}>
              <Bell aria-hidden />
            </CardRemindersTooltip>
          ) : (
            <Calendar aria-hidden />
          )
        }
        onClick={open}
      >
        <span className={dueDate ? 'u-visually-hidden' : undefined}>{formatMessage('_.tasks.dueDate')}</span>
        {dueDate && (
          <span className="u-cut">
            {startDate && daysCount > 1 && (
              <>
                <DateText value={startDate} />
                {' – '}
              </>
            )}
            <DateText value={dueDate} />
          </span>
        )}
        {dueDate && recurrence && (
          <CardIndicator tooltip={<CardRecurrenceText dueDate={dueDate} recurrence={recurrence} />}>
            <Repeat className="u-small-icon" aria-hidden />
          </CardIndicator>
        )}
      </CardButton>
      {daysCount > 0 && (
        <CardButton disabled={disabled} icon={<Hourglass aria-hidden />} onClick={open}>
          {formatMessage(daysCount === 1 ? '_.tasks.durationDays.one' : '_.tasks.durationDays', {
            daysCount,
          })}
        </CardButton>
      )}
      {modal && (
        <modal.CardDueDateModal
          showDuration
          isVisible={isOpen}
          fromRef={button}
          now={now}
          startDate={startDate}
          dueDate={dueDate}
          userReminders={dueDateOnly ? undefined : (userReminders ?? [])}
          recurrence={section && recurrence}
          allowRecurrenceConfig={section !== null}
          boardId={section?.boardId}
          defaultSectionId={section?.id}
          onChange={(dates) => onChange?.(dates)}
          onClose={() => setIsOpen(false)}
        />
      )}
    </>
  );
});

/**
 * Prints one date twice: in the user's format as text and in ISO form for machines. Without
 * `hasTime` both leave the time out, so a day-only date doesn't appear to be due at a certain
 * hour.
 */
function DateText({ value: { date, hasTime } }: { value: CardDateValue }) {
  const { formatDateAs, momentParams } = useI18n();
  return (
    <time dir="auto" dateTime={formatISO(date, { representation: hasTime ? 'complete' : 'date' })}>
      {formatDateAs(date, hasTime ? `${momentParams.date} ${momentParams.time}` : momentParams.date)}
    </time>
  );
}
