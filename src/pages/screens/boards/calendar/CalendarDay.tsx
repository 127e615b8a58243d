import { memo, type SyntheticEvent, useRef, useState } from 'react';
import { EMPTY } from '../../../../base/EMPTY';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useI18n } from '../../../../i18n/useI18n';
import type { CardRecord } from '../../../../model/records/CardRecord';
import { BareButton } from '../../../kit/buttons/BareButton';
import { classNames } from '../../../kit/utils/classNames';
import { hasIgnoreAncenster } from '../../../kit/utils/clickIgnore';
import type { CardBarSettings } from '../../../widgets/boardCalendar/CardBar';
import type { ItemRequest } from '../../../widgets/columns/ColumnList';
import { CardItem } from './CardItem';
import { MoreCardsPopover } from './MoreCardsPopover';
import { WeekDayCards } from './WeekDayCards';
import './CalendarDay.css';

interface CalendarDayProps {
  dayKey: string;
  date: Date;
  period: 'month' | 'week';
  isToday: boolean;
  isWeekend: boolean;
  isOtherMonth: boolean;
  cards: readonly CardRecord[] | undefined;
  /** How many cards fit into a day of the month. */
  maxItems: number;
  /** The label of one day is in the tab order; the arrow keys move between days and cards. */
  isTabStop: boolean;
  /** This card of a month is shown even if it would be behind the "more" link. */
  focusedCardId: string | undefined;
  focusRequest: ItemRequest | null;
  draggedId: string | undefined;
  /** Whether a card is being dragged over this day. */
  isOver: boolean;
  settings: CardBarSettings;
  onCreateCard: (date: Date) => void;
}

/** One day of a board's calendar, with the cards that are due on it. */
export const CalendarDay = memo(function CalendarDay({
  dayKey,
  date,
  period,
  isToday,
  isWeekend,
  isOtherMonth,
  cards = EMPTY,
  maxItems,
  isTabStop,
  focusedCardId,
  focusRequest,
  draggedId,
  isOver,
  settings,
  onCreateCard,
}: CalendarDayProps) {
  const { formatDate, formatDateAs, formatMessage } = useI18n();
  const cell = useRef<HTMLDivElement>(null);
  const more = useRef<HTMLButtonElement>(null);
  const [isMoreOpen, setIsMoreOpen] = useState(false);
  const label = formatDateAs(date, date.getDate() === 1 ? 'D MMM' : 'D');
  const shown = period === 'month' ? getShownCards(cards, maxItems, focusedCardId) : EMPTY;
  const hiddenCount = cards.length - shown.length;
  if (isMoreOpen && (cards.length === 0 || draggedId !== undefined)) setIsMoreOpen(false);

  const isFreeSpace = ({ currentTarget, target }: SyntheticEvent) => {
    const element = target as Element;
    // React also bubbles events in popups, which are in portals.
    return (
      currentTarget.contains(element) &&
      !hasIgnoreAncenster(element) &&
      !element.closest('button, [data-item-id]')
    );
  };
  // The release after a cancelled drag is a click on the day too.
  const wasPressedOnFreeSpace = useRef(false);
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: keyboard users create cards with the day's label.
    // biome-ignore lint/a11y/useKeyWithClickEvents: keyboard users create cards with the day's label.
    <div
      ref={cell}
      className={classNames(
        'CalendarDay',
        `CalendarDay--${period}`,
        isToday && 'CalendarDay--isToday',
        isWeekend && 'CalendarDay--isWeekend',
        isOtherMonth && 'CalendarDay--isOtherMonth',
        isOver && 'CalendarDay--isOver',
      )}
      data-day={dayKey}
      onPointerDown={(event) => {
        wasPressedOnFreeSpace.current = isFreeSpace(event);
      }}
      onClick={(event) => {
        if (wasPressedOnFreeSpace.current && isFreeSpace(event)) onCreateCard(date);
      }}
    >
      <BareButton
        className="CalendarDay__label"
        aria-current={isToday ? 'date' : undefined}
        tabIndex={isTabStop ? undefined : -1}
        data-day-label
        data-focus-fallback={isTabStop || undefined}
        onClick={() => onCreateCard(date)}
      >
        {label}
        <span className="u-visually-hidden">
          {`, ${formatDate(date, { hasTime: false })}, ${formatMessage('_.buttons.create')}`}
        </span>
      </BareButton>
      {period === 'week' ? (
        <WeekDayCards cards={cards} settings={settings} draggedId={draggedId} focusRequest={focusRequest} />
      ) : (
        <ul className="CalendarDay__cards">
          {shown.map((card) => (
            <li key={card.id}>
              <CardItem
                card={card}
                settings={settings}
                isDragged={card.id === draggedId}
                isDragDisabled={isMoreOpen}
              />
            </li>
          ))}
        </ul>
      )}
      {period === 'month' && hiddenCount > 0 && (
        <BareButton
          ref={more}
          className="CalendarDay__more"
          aria-expanded={isMoreOpen}
          tabIndex={-1}
          onClick={() => setIsMoreOpen(true)}
        >
          <FormattedMessage id="CalendarDay.viewMore" values={{ count: hiddenCount }} />
        </BareButton>
      )}
      {period === 'month' && (
        <MoreCardsPopover
          from={more}
          cell={cell}
          label={label}
          isVisible={isMoreOpen}
          cards={cards}
          settings={settings}
          onClose={() => setIsMoreOpen(false)}
        />
      )}
      {isOver && (
        <div className="CalendarDay__dropHere">
          <FormattedMessage id="GroupRenderer.dropHere" />
        </div>
      )}
    </div>
  );
});

function getShownCards(cards: readonly CardRecord[], maxItems: number, focusedId: string | undefined) {
  const shown = cards.slice(0, maxItems);
  const focused = cards.find(({ id }) => id === focusedId);
  if (focused && !shown.includes(focused)) shown.splice(Math.max(0, maxItems - 1), 1, focused);
  return shown;
}
