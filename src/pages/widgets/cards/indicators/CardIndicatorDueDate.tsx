import { formatISO, isSameDay, startOfDay } from 'date-fns';
import { memo, type ReactNode, useRef, useState } from 'react';
import { formatShortDate } from '../../../../i18n/formatting/formatShortDate';
import { useI18n } from '../../../../i18n/useI18n';
import { useSyncCardById } from '../../../data/cards/useSyncCardById';
import { LazyModule, useLazyModule } from '../../../kit/hooks/LazyModule';
import { LightIcon } from '../../../kit/icons/LightIcon';
import type { CardDueDateProps } from '../../cardDates/CardDueDate';
import { CardIndicatorButton } from './CardIndicator';

const popoverModule = new LazyModule(() => import('../../cardDates/CardDueDatePopover'));

type PickerProps =
  | 'startDate'
  | 'dueDate'
  | 'now'
  | 'showDuration'
  | 'userReminders'
  | 'recurrence'
  | 'allowRecurrenceConfig'
  | 'onChange';

export interface CardIndicatorDueDateProps extends Pick<CardDueDateProps, PickerProps> {
  /** The card itself, or the card of the checklist item whose date is shown. */
  cardId: string;
  /** Whether the card is completed. Required for archived cards, which aren't in the store. */
  isChecked?: boolean | undefined;
  /** "dueTime" shows only the due date's time of day, if it has one. */
  displayedDate?: 'both' | 'startDate' | 'dueDate' | 'dueTime' | undefined;
  isEditable: boolean;
  /** Closes the picker, for example when a drag starts. */
  disabled?: boolean | undefined;
  tabIndex?: number | undefined;
  hasIcon?: boolean | undefined;
  buttonClassName?: string | undefined;
  /** The button's content while there is no date. Without it the button is hidden. */
  emptyContent?: ((state: { isCalendarVisible: boolean }) => ReactNode) | undefined;
  onDueDateOpen?: (() => void) | undefined;
}

/** Shows a card's dates and opens the date picker, which is loaded on first use. */
export const CardIndicatorDueDate = memo(function CardIndicatorDueDate({
  cardId,
  isChecked,
  displayedDate = 'both',
  isEditable,
  disabled = false,
  tabIndex,
  hasIcon = true,
  buttonClassName,
  emptyContent,
  onDueDateOpen,
  ...pickerProps
}: CardIndicatorDueDateProps) {
  const { startDate, dueDate, now } = pickerProps;
  const i18n = useI18n();
  const { formatDateAs, formatMessage, momentParams } = i18n;
  const card = useSyncCardById(cardId);
  const button = useRef<HTMLButtonElement>(null);
  /** Undefined until the picker is opened for the first time. */
  const [isOpen, setIsOpen] = useState<boolean>();
  if (isOpen && (disabled || !isEditable)) setIsOpen(false);
  const popover = useLazyModule(popoverModule, isOpen === true);

  const isStartShown = displayedDate === 'startDate';
  const isTimeShown = displayedDate === 'dueTime';
  const shown = isTimeShown && !dueDate?.hasTime ? null : dueDate && (isStartShown ? startDate : dueDate);
  if (!shown && !emptyContent) {
    if (isOpen) setIsOpen(false);
    return null;
  }

  const formatTime = (date: number) => formatDateAs(date, momentParams.time);
  const getText = (date: number) => {
    const isRange = displayedDate === 'both' && startDate && startDate.date !== date;
    const start = isRange ? `${formatShortDate(startDate.date, i18n)} – ` : '';
    const time = dueDate?.hasTime && !isStartShown ? ` ${formatTime(date)}` : '';
    return start + formatShortDate(date, i18n) + time;
  };
  const getTone = () => {
    if (!shown || !dueDate || (isChecked ?? card?.isChecked)) return undefined;
    if (dueDate.date < startOfDay(now).getTime()) return 'overdue';
    return isSameDay(dueDate.date, now) ? 'today' : undefined;
  };
  const tone = getTone();
  const text = shown && getText(shown.date);
  const name = formatMessage(isStartShown ? '_.tasks.startDate' : '_.tasks.dueDate');
  const overdue = tone === 'overdue' ? `, ${formatMessage('_.tasks.dueDate.overdue.one')}` : '';
  const toggle = () => {
    if (!isOpen) onDueDateOpen?.();
    setIsOpen(!isOpen);
  };

  return (
    <>
      <CardIndicatorButton
        ref={button}
        className={buttonClassName}
        tone={tone}
        tabIndex={tabIndex}
        disabled={!isEditable}
        aria-label={text ? `${name}: ${text}${overdue}` : name}
        aria-expanded={isOpen ?? false}
        onClick={toggle}
      >
        {shown ? (
          <>
            {hasIcon && <LightIcon name="calendar" className="u-small-icon" />}
            <time dateTime={formatISO(shown.date)}>{isTimeShown ? formatTime(shown.date) : text}</time>
          </>
        ) : (
          emptyContent?.({ isCalendarVisible: isOpen ?? false })
        )}
      </CardIndicatorButton>
      {popover && isOpen !== undefined && (
        <popover.CardDueDatePopover
          {...pickerProps}
          from={button}
          isVisible={isOpen}
          defaultSectionId={card?.sectionId}
          shouldSelectStartDate={isStartShown}
          onClose={() => setIsOpen(false)}
        />
      )}
    </>
  );
});
