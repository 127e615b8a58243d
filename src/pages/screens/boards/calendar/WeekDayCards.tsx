/*
 * Renders the cards of a day as a virtualized list whose rows can be dragged. ColumnList decides
 * which rows exist and hands each one its index, tab stop and measuring ref, which go on to a
 * memoized row. The id of the dragged card comes from the parent and is compared here, row by row.
 */
import { memo, useState } from 'react';
import type { CardRecord } from '../../../../model/records/CardRecord';
import { classNames } from '../../../kit/utils/classNames';
import { CalendarDraggable } from '../../../widgets/boardCalendar/CalendarDraggable';
import type { CardBarSettings } from '../../../widgets/boardCalendar/CardBar';
import { CardWidget } from '../../../widgets/boardCalendar/CardWidget';
import { ColumnList, type ColumnRowProps, type ItemRequest } from '../../../widgets/columns/ColumnList';
import './WeekDayCards.css';

/** In pixels, including the gap below the card. */
const ESTIMATED_CARD_HEIGHT = 64;

interface WeekDayCardsProps {
  cards: readonly CardRecord[];
  settings: CardBarSettings;
  draggedId: string | undefined;
  focusRequest: ItemRequest | null;
}

/** The cards of one day of the week. Only those near the viewport are rendered. */
export function WeekDayCards({ cards, settings, draggedId, focusRequest }: WeekDayCardsProps) {
  // Kept in state rather than in a ref because ColumnList takes the element back as a prop: it is
  // null at first, and setting it renders the list again with the real element.
  const [scroller, setScroller] = useState<HTMLElement | null>(null);
  return (
    <div className="WeekDayCards">
      <ColumnList
        scroller={scroller}
        scrollerRef={setScroller}
        items={cards}
        dragIndex={-1}
        isVirtualized
        estimatedItemHeight={ESTIMATED_CARD_HEIGHT}
        focusRequest={focusRequest}
        scrollRequest={null}
        renderRow={(card, { index, isTabStop, measure }) => (
          <WeekDayCard
            key={card.id}
            card={card}
            settings={settings}
            isDragged={card.id === draggedId}
            index={index}
            isTabStop={isTabStop}
            measure={measure}
          />
        )}
      />
    </div>
  );
}

interface WeekDayCardProps extends Pick<ColumnRowProps, 'index' | 'isTabStop' | 'measure'> {
  card: CardRecord;
  settings: CardBarSettings;
  /**
   * A boolean instead of the dragged id, so that starting or ending a drag changes this prop only
   * for the card concerned and memo can skip rows whose other props are unchanged.
   */
  isDragged: boolean;
}

const WeekDayCard = memo(function WeekDayCard({
  card,
  settings,
  isDragged,
  index,
  isTabStop,
  measure,
}: WeekDayCardProps) {
  // The measuring ref sits on the outer list item, so the height covers the whole row and not just
  // the card.
  return (
    <li ref={measure} className="WeekDayCard" data-index={index}>
      <CalendarDraggable
        className={classNames(isDragged && 'WeekDayCard__card--isDragged')}
        card={card}
        disabled={!settings.isEditable}
      >
        <CardWidget card={card} settings={settings} isTabStop={isTabStop} isOnDueDay />
      </CalendarDraggable>
    </li>
  );
});
