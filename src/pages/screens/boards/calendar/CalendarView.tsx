/*
 * Filtered cards of the board are grouped by due day, held in place while the user drags or ticks
 * them, and handed to one CalendarDay per visible day. Dragging and the keyboard both change dates
 * through moveCard, and new cards from a day or from the "addtask" link both pass through
 * createCard. The range in view decides which days exist, so opening a card that is due elsewhere
 * first moves the range. Focus is requested through keys, which the days receive as props.
 */
import { isWithinInterval } from 'date-fns';
import { useAtomValue } from 'jotai';
import { type CSSProperties, useEffect, useMemo, useRef } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { cardDueDateFromString } from '../../../../model/cards/cardDueDate';
import type { CardRecord } from '../../../../model/records/CardRecord';
import { boardSelectors } from '../../../data/boards/boardSelectors';
import { useSyncUpdateBoards } from '../../../data/boards/useSyncUpdateBoards';
import { useFindTickedCard } from '../../../data/cards/useFindTickedCard';
import { useRescheduleCards } from '../../../data/cards/useRescheduleCards';
import { useSyncBoardCards } from '../../../data/cards/useSyncBoardCards';
import { useShowWeekend } from '../../../data/settings/userSettingsKeys';
import { DragArea } from '../../../kit/drag/DragArea';
import { useNow2 } from '../../../kit/hooks/useNow2';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { useHeldColumns } from '../../../kit/lists/useHeldOrder';
import { BackForwardNavigation } from '../../../kit/navigation/BackForwardNavigation';
import { classNames } from '../../../kit/utils/classNames';
import { createCombinedRef } from '../../../kit/utils/createCombinedRef';
import { useDeepLink } from '../../../navigation/deepLinks/DeepLinkerContext';
import { CalendarSidebar } from '../../../widgets/boardCalendar/CalendarSidebar';
import { CalendarToolbar } from '../../../widgets/boardCalendar/CalendarToolbar';
import { CardOverlayItem } from '../../../widgets/boardCalendar/CardOverlayItem';
import { useBoardCardSettings } from '../../../widgets/boardCalendar/useBoardCardSettings';
import { CALENDAR_SIDE_PANEL_WIDTH } from '../../../widgets/calendarGrid/CalendarSidePanel';
import type { CalendarPeriod } from '../../../widgets/calendarGrid/calendarPeriod';
import { useCalendarView, useFollowToday } from '../../../widgets/calendarGrid/useCalendarView';
import { useIsWeekend } from '../../../widgets/calendarGrid/useIsWeekend';
import { useReportHiddenItem } from '../../../widgets/columns/useReportHiddenItem';
import type { BoardViewProps } from '../boardViews';
import { useCardActions } from '../useCardActions';
import { useFilteredBoard } from '../useFilteredBoard';
import { useOpenedCard, useReturnToTile } from '../useOpenedCard';
import { CalendarDay } from './CalendarDay';
import { createSyncUpdate, fromDayKey, getCalendarDays, groupCardsByDay, toDayKey } from './cardDays';
import { type DropDay, NO_DAY, useBoardCalendarDrag } from './useBoardCalendarDrag';
import { useCalendarKeys } from './useCalendarKeys';
import { useCellCapacity } from './useCellCapacity';
import { useCreateCardOnDay } from './useCreateCardOnDay';
import './CalendarView.css';

/** Shows the board's cards on the days on which they are due, for a month or a week. */
export function CalendarView({ board, selectCard }: BoardViewProps) {
  const { formatDateAs } = useI18n();
  const { sections, filter, allSections } = useFilteredBoard(board.id);
  const cards = useSyncBoardCards(sections, filter);
  const reportHiddenCard = useReportHiddenItem(filter);
  const { duplicateCard } = useCardActions(board.id, reportHiddenCard);
  const settings = useBoardCardSettings(board, selectCard, duplicateCard);
  const { isEditable } = settings;
  const now = useNow2();
  const view = useCalendarView({ mode: 'board' });
  useFollowToday(view, now);
  const { dateRange } = view;
  // Any period other than a week is shown as a month.
  const period = view.period === 'week' ? 'week' : 'month';
  const [showWeekend] = useShowWeekend();
  const isSidebarOpen = useAtomValue(boardSelectors.isBoardSidebarOpen(board.id));
  const today = toDayKey(now);

  const updateBoards = useSyncUpdateBoards();
  // The view changes at once, and the choice is also stored on the board.
  const changePeriod = (next: CalendarPeriod) => {
    view.changePeriod(next);
    updateBoards([{ id: board.id, key: 'calendarViewConfig', value: { period: next } }]);
  };

  const rescheduleCards = useRescheduleCards();
  // NO_DAY stands for the list of undated cards, so a drop there passes null and clears the due
  // date. Another day's key is turned back into a date.
  const moveCard = useStableCallback((card: CardRecord, day: DropDay) =>
    rescheduleCards(createSyncUpdate(card, day === NO_DAY ? null : fromDayKey(day))),
  );
  const { drag, areaProps } = useBoardCalendarDrag(moveCard);

  const isWeekend = useIsWeekend();
  const days = useMemo(
    () => getCalendarDays(dateRange, showWeekend, isWeekend),
    [dateRange, showWeekend, isWeekend],
  );
  // The result can differ from the grouping for a while: a ticked or dragged card keeps its place.
  // The listProps must be on the grid, as they tell when the pointer leaves it.
  const { shown: cardsByDay, listProps } = useHeldColumns<CardRecord, string>(
    useMemo(() => groupCardsByDay(cards, dateRange), [cards, dateRange]),
    { isDragging: !!drag, find: useFindTickedCard() },
  );
  // This has to agree with the days that getCalendarDays returns, because rows are computed from
  // it: 35 days in 7 columns make 5 rows, and a week makes 1.
  const columnCount = showWeekend ? 7 : 5;

  const grid = useRef<HTMLDivElement>(null);
  const { maxItems, ref: measureGrid } = useCellCapacity(days.length / columnCount);
  // React detaches and attaches a ref callback whenever its identity changes, so a new one per
  // render would restart the measuring each time.
  const gridRef = useMemo(() => createCombinedRef<HTMLDivElement>(grid, measureGrid), [measureGrid]);
  const { navigateToDate } = view;
  const keys = useCalendarKeys({
    grid,
    days,
    cardsByDay,
    columnCount,
    isEditable,
    moveCard,
    navigateToDate,
  });
  const openedId = useOpenedCard()?.itemId;
  // Being stable, this can read the latest cards and days without making the effect below run when
  // they change. It does nothing if the card isn't found, has no due date or is due on a visible
  // day.
  const showPeriodOf = useStableCallback((cardId: string) => {
    const { dueDate } = cards.find(({ id }) => id === cardId) ?? {};
    const date = dueDate && cardDueDateFromString(dueDate).date;
    if (date && !days.some(({ key }) => key === toDayKey(date))) navigateToDate(new Date(date));
  });
  // A card from the search can be due in another period. One that gets another date in its pane leaves the period alone.
  useEffect(() => {
    if (openedId !== undefined) showPeriodOf(openedId);
  }, [openedId, showPeriodOf]);
  // Once the card's pane has closed, its tile gets the focus. A card that the filter hides or that
  // is gone is not found, and the focus is left alone.
  useReturnToTile(grid, openedId, (cardId) => {
    const card = cards.find(({ id }) => id === cardId);
    if (card) keys.focusCard(card);
  });
  // A card hidden by the filter has no tile to focus, so the user is told about it instead.
  const creation = useCreateCardOnDay(board.id, allSections, (card) => {
    if (!reportHiddenCard(card)) keys.focusCard(card);
  });
  // Clicks on days and the deep link both arrive here, so this one check keeps viewers from
  // creating cards. CalendarDay is memoized and would render again for each new function.
  const createCard = useStableCallback((date: Date) => {
    if (isEditable) creation.start(date);
  });
  useDeepLink('addtask', () => {
    // The time is read when the link is followed, not when the view was last rendered.
    const now = new Date();
    const [start, end] = dateRange;
    // In another period, a card for today would be created out of sight.
    createCard(isWithinInterval(now, { start, end }) ? now : view.startDate);
  });
  // Exactly one label should be reachable with Tab: that of the day focused last, else today, else
  // the first day. After moving from March to May, neither March 12 nor a today of March 10 is
  // visible, so the first day takes over.
  const tabStop = [keys.focus?.day, today].find((key) => days.some((day) => day.key === key)) ?? days[0]?.key;

  // The drag area encloses the sidebar as well as the grid, so cards can be dragged between a day
  // and the undated list.
  return (
    <DragArea {...areaProps}>
      <div
        className={classNames('CalendarView', `CalendarView--${period}`)}
        style={
          {
            '--CalendarView-columns': columnCount,
            paddingInlineEnd: isSidebarOpen ? CALENDAR_SIDE_PANEL_WIDTH : undefined,
          } as CSSProperties
        }
      >
        <CalendarToolbar
          startDate={view.startDate}
          dateRange={dateRange}
          period={period}
          onPeriodChange={changePeriod}
          onDateSelected={navigateToDate}
          nav={<BackForwardNavigation onBack={view.back} onForward={view.forward} />}
        />
        <div className="CalendarView__weekdays u-on-image" aria-hidden>
          {days.slice(0, columnCount).map(({ key, date }) => (
            <span key={key}>{formatDateAs(date, 'ddd')}</span>
          ))}
        </div>
        {/* biome-ignore lint/a11y/noStaticElementInteractions: key presses bubble here from the days. */}
        <div
          {...listProps}
          ref={gridRef}
          className="CalendarView__grid"
          onKeyDown={keys.onKeyDown}
          onFocus={keys.onFocus}
        >
          {days.map(({ key, date, isWeekend }) => (
            <CalendarDay
              key={key}
              dayKey={key}
              date={date}
              period={period}
              isToday={key === today}
              isWeekend={isWeekend}
              isOtherMonth={period === 'month' && date.getMonth() !== view.startDate.getMonth()}
              cards={cardsByDay.get(key)}
              maxItems={maxItems}
              isTabStop={key === tabStop}
              focusedCardId={key === keys.focus?.day ? keys.focus.itemId : undefined}
              focusRequest={key === keys.request?.day ? keys.request : null}
              draggedId={drag?.card.id}
              isOver={drag?.day === key}
              settings={settings}
              onCreateCard={createCard}
            />
          ))}
        </div>
      </div>
      <CalendarSidebar
        sections={sections}
        cards={cards}
        settings={settings}
        draggedId={drag?.card.id}
        isOver={drag?.day === NO_DAY && drag.card.dueDate !== null}
      />
      <CardOverlayItem card={drag?.card} boardId={board.id} />
      {creation.dialogs}
    </DragArea>
  );
}
