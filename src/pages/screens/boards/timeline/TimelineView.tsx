/*
 * Connects a board's filtered cards to the timeline, its toolbar, the sidebar and the dialog for
 * new cards. Cards become tracks, a running drag is previewed on them, and the resulting layout
 * feeds the drawing, the drag, the keyboard and the clicks alike, so they all agree on where a bar
 * is. The scroll position leads the toolbar: buttons and the date picker scroll the timeline, and
 * the day that scrolls into first place then updates the toolbar's date. All ways to create a card
 * here go through one function that fills a draft for the dialog.
 */
import { useAtomValue } from 'jotai';
import { Plus } from 'lucide-react';
import { type CSSProperties, useEffect, useMemo, useRef, useState } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useI18n } from '../../../../i18n/useI18n';
import { boardSelectors } from '../../../data/boards/boardSelectors';
import { useSyncBoardCards } from '../../../data/cards/useSyncBoardCards';
import {
  FILTER_UNASSIGNED_SEARCH_PARAM_NAME,
  FILTER_UNTAGGED_SEARCH_PARAM_NAME,
} from '../../../data/filters/FilterState';
import { ButtonRounded } from '../../../kit/buttons/ButtonRounded';
import { DragArea } from '../../../kit/drag/DragArea';
import { DragLayer } from '../../../kit/drag/DragLayer';
import { OVERLAY_STYLE } from '../../../kit/drag/dragDefaults';
import type { Point } from '../../../kit/drag/findUnderPointer';
import { useNow2 } from '../../../kit/hooks/useNow2';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { BackForwardNavigation } from '../../../kit/navigation/BackForwardNavigation';
import { useDeepLink } from '../../../navigation/deepLinks/DeepLinkerContext';
import { CalendarSidebar } from '../../../widgets/boardCalendar/CalendarSidebar';
import { CalendarToolbar } from '../../../widgets/boardCalendar/CalendarToolbar';
import { CardOverlayItem } from '../../../widgets/boardCalendar/CardOverlayItem';
import { type NewCardDraft, NewCardModal } from '../../../widgets/boardCalendar/NewCardModal';
import { ToolbarSelect } from '../../../widgets/boardCalendar/ToolbarSelect';
import { useBoardCardSettings } from '../../../widgets/boardCalendar/useBoardCardSettings';
import { CALENDAR_SIDE_PANEL_WIDTH } from '../../../widgets/calendarGrid/CalendarSidePanel';
import { type CalendarPeriod, getStartDate } from '../../../widgets/calendarGrid/calendarPeriod';
import { useCalendarView } from '../../../widgets/calendarGrid/useCalendarView';
import { useReportHiddenItem } from '../../../widgets/columns/useReportHiddenItem';
import type { BoardViewProps } from '../boardViews';
import { useOfferSection } from '../sections/useOfferSection';
import { useCardActions } from '../useCardActions';
import { useFilteredBoard } from '../useFilteredBoard';
import { useOpenedCard, useReturnToTile } from '../useOpenedCard';
import { Timeline } from './Timeline';
import { TimelineViewCard } from './TimelineBar';
import { fromDayNumber, getDaysPerScreen, toDayNumber } from './timelineDays';
import { previewDrag } from './timelineDrag';
import { layoutTracks } from './timelineTracks';
import { useTimelineDrag } from './useTimelineDrag';
import { useTimelineKeys } from './useTimelineKeys';
import { useTimelineScroll } from './useTimelineScroll';
import { trackOptions, useTimelineTracks } from './useTimelineTracks';
import { useTimelineWrites } from './useTimelineWrites';
import './TimelineView.css';

/** How long a new card is highlighted, in milliseconds. */
const HIGHLIGHT_MS = 3000;

/** The toolbar names the week, month or quarter to which most of the first such unit on the screen belongs. */
const HALF_UNIT_DAYS: Partial<Record<CalendarPeriod, number>> = { month: 15, quarter: 45 };
/**
 * Used for periods that have no entry in the table above.
 */
const HALF_WEEK_DAYS = 3;

/** Shows the board's cards as bars from their start date to their due date. */
export function TimelineView({ board, selectCard }: BoardViewProps) {
  const { formatMessage } = useI18n();
  const { sections, filter, allSections } = useFilteredBoard(board.id);
  const cards = useSyncBoardCards(sections, filter);
  // Passed to the duplicate action and also called with a newly created card, so both cases are
  // treated alike when the filter applies.
  const reportHiddenCard = useReportHiddenItem(filter);
  const { duplicateCard } = useCardActions(board.id, reportHiddenCard);
  const settings = useBoardCardSettings(board, selectCard, duplicateCard, 'my_calendar');
  const { isEditable, possibleTags } = settings;
  const isSidebarOpen = useAtomValue(boardSelectors.isBoardSidebarOpen(board.id));
  const today = toDayNumber(useNow2());
  const { type, setType, tracks, range } = useTimelineTracks({
    boardId: board.id,
    sections,
    cards,
    tags: possibleTags,
    today,
  });

  const view = useCalendarView({ mode: 'board_timeline' });
  const { period, isoWeekStartDay } = view;
  // Serves as the size of the scroll window, the step of the back and forward buttons, and the
  // reach of the check whether today is visible.
  const daysPerScreen = getDaysPerScreen(period);
  // Starts as true because the timeline is given today as its initial day.
  const [isTodayVisible, setIsTodayVisible] = useState(true);
  const showFirstDay = useStableCallback((day: number) => {
    // Both ends count: with first day 100 and 14 days per screen, today is visible from 100 to
    // 114. When it is not, the toolbar is made to show its "Today" button.
    setIsTodayVisible(day <= today && today <= day + daysPerScreen);
    // In the month period, a first day of 10 January gives 25 January, so the toolbar shows
    // January. A first day of 20 January gives 4 February, so it already shows February.
    const date = fromDayNumber(day + (HALF_UNIT_DAYS[period] ?? HALF_WEEK_DAYS));
    const start = getStartDate(period, isoWeekStartDay, date);
    // Runs on each change of the first day, so it navigates only when another unit begins. The
    // times are compared because two Date objects are never equal by reference.
    if (start.getTime() !== view.startDate.getTime()) view.navigateToDate(date);
  });
  const scroll = useTimelineScroll({
    range,
    daysPerScreen,
    initialDay: today,
    onFirstDayChange: showFirstDay,
  });
  const { dayWidth, getFirstDay, goToDay } = scroll;
  // biome-ignore lint/correctness/useExhaustiveDependencies: the toolbar's date depends on the period.
  useEffect(() => showFirstDay(getFirstDay()), [period]);

  const body = useRef<HTMLDivElement>(null);
  // Turns a viewport point into a fractional day and a height within the body. The body's box
  // moves as the content scrolls, so the scroll offset is already included. With `range.first` 100
  // and days of 40 pixels, a point 90 pixels from the start is day 102.25. In right-to-left
  // layouts the distance is measured from the right edge.
  const getTimelinePoint = ({ x, y }: Point) => {
    const box = body.current?.getBoundingClientRect() ?? new DOMRect();
    const distance = body.current?.matches(':dir(rtl)') ? box.right - x : x - box.left;
    return { day: range.first + distance / dayWidth, y: y - box.top };
  };
  const writes = useTimelineWrites(tracks, type);
  const { drag, areaProps } = useTimelineDrag({
    scroller: scroll.scroller,
    getTimelinePoint,
    // A function because the layout is computed further down and itself depends on the drag
    // returned here. It may be called only from event handlers or effects: during this hook's own
    // render, `layout` is not yet initialised and reading it would throw.
    getLayout: () => layout,
    allowDraggingBetweenTracks: type === 'sections',
    onDrop: writes.drop,
  });
  // Laid out from the previewed tracks, so bars take their new places while the drag is still
  // running and nothing has been written.
  const layout = useMemo(() => layoutTracks(previewDrag(tracks, drag)), [tracks, drag]);
  // Dragging an edge changes the bar in place, so no copy follows the pointer and the drag layer
  // is left out.
  const isResizing = drag?.type === 'start' || drag?.type === 'end';
  // Cards can move between tracks only when the tracks are sections. For other types a moved bar
  // has to stay in its track, so that track's id is found by the bar's key and the others are
  // dimmed.
  const dragTrackId =
    drag?.type === 'move' && type !== 'sections'
      ? tracks.find(({ items }) => items.some(({ key }) => key === drag.key))?.id
      : undefined;

  // Null while no new card is being set up.
  const [draft, setDraft] = useState<NewCardDraft | null>(null);
  const { offerSection, dialog: sectionDialog } = useOfferSection(board.id, allSections);
  const create = useStableCallback((dueDate: Date, trackId?: string) => {
    // Only section tracks have ids that are section ids. For other tracks, or with no track at
    // all, the card goes to the board's first section, taken from the unfiltered list.
    const sectionId = type === 'sections' && trackId !== undefined ? trackId : allSections[0]?.id;
    // Needed here because clicks on empty space and the deep link get this far on read-only boards
    // too; only the button is hidden there.
    if (!isEditable) return;
    // A board without sections has nowhere to put a card. The user is offered a section first, and
    // the callback then repeats the call with the same date and track.
    if (sectionId === undefined) {
      offerSection(() => create(dueDate, trackId));
      return;
    }
    // The tracks for cards without an owner or a tag use these filter names as their ids. They
    // must not end up in the draft as if they were a person or a tag: a click in the unassigned
    // track gives empty `owners`.
    const isNone =
      trackId === undefined ||
      trackId === FILTER_UNASSIGNED_SEARCH_PARAM_NAME ||
      trackId === FILTER_UNTAGGED_SEARCH_PARAM_NAME;
    setDraft({
      dueDate,
      sectionId,
      owners: type === 'people' && !isNone ? [trackId] : [],
      tags: type === 'tags' && !isNone ? [trackId] : [],
    });
  });
  useDeepLink('addtask', () => create(new Date()));
  const createAt = (point: Point) => {
    const { day, y } = getTimelinePoint(point);
    // Takes the first track whose bottom is below the point. With bottoms at 80 and 200, a height
    // of 80 falls in the second track, and so does 250, because space under the last track counts
    // as part of it.
    const row = layout.find(({ bottom }) => y < bottom) ?? layout.at(-1);
    // The fraction is dropped, so a click anywhere in a day's column gives that day: 102.25
    // becomes 102. Without any tracks the click does nothing.
    if (row) create(fromDayNumber(Math.floor(day)), row.track.id);
  };

  // Shared by the timeline, which reports focus changes and keeps this bar mounted, and the
  // keyboard handling, which can move the focus itself.
  const [focusedKey, setFocusedKey] = useState<string>();
  const keys = useTimelineKeys({ layout, type, body, isEditable, writes, onFocusedKeyChange: setFocusedKey });
  useReturnToTile(body, useOpenedCard()?.itemId, keys.focusCard);
  const [newCardId, setNewCardId] = useState<string>();
  // The cleanup stops the running timer when another card is created, so the newer card is
  // highlighted for the full time, and also when the view unmounts.
  useEffect(() => {
    if (newCardId === undefined) return;
    const timer = setTimeout(() => setNewCardId(undefined), HIGHLIGHT_MS);
    return () => clearTimeout(timer);
  }, [newCardId]);

  return (
    <DragArea {...areaProps}>
      <div
        className="TimelineView"
        style={{ '--TimelineView-end': isSidebarOpen ? CALENDAR_SIDE_PANEL_WIDTH : '0px' } as CSSProperties}
      >
        <CalendarToolbar
          preset="timeline"
          startDate={view.startDate}
          dateRange={view.dateRange}
          period={period}
          onPeriodChange={view.changePeriod}
          onDateSelected={(date) => goToDay(toDayNumber(date))}
          forcedTodayButtonVisible={!isTodayVisible}
          extraContent={
            <ToolbarSelect
              label={formatMessage('CalendarToolbar.trackType')}
              value={type}
              onValueChange={setType}
              items={trackOptions.map(({ value, label }) => ({ value, label: formatMessage(label) }))}
            />
          }
          nav={
            <BackForwardNavigation
              onBack={() => goToDay(getFirstDay() - daysPerScreen)}
              onForward={() => goToDay(getFirstDay() + daysPerScreen)}
            />
          }
        />
        <Timeline
          scrollerRef={scroll.ref}
          bodyRef={body}
          layout={layout}
          range={range}
          rendered={scroll.rendered}
          dayWidth={dayWidth}
          period={period}
          isoWeekStartDay={isoWeekStartDay}
          today={today}
          settings={settings}
          drag={drag}
          highlightedTrackId={dragTrackId}
          highlightedCardId={newCardId}
          focusedKey={focusedKey}
          onFocusedKeyChange={setFocusedKey}
          onTrackEmptySpaceClick={createAt}
          onKeyDown={keys.onKeyDown}
        />
        {isEditable && (
          <ButtonRounded className="TimelineView__create" onClick={() => create(new Date())}>
            <Plus aria-hidden />
            <FormattedMessage id="_.buttons.create" />
          </ButtonRounded>
        )}
      </div>
      <CalendarSidebar
        sections={sections}
        cards={cards}
        settings={settings}
        draggedId={drag?.card.id}
        isOver={!!drag?.isOverSidebar && drag.type !== 'new'}
      />
      {drag?.type === 'new' ? (
        <CardOverlayItem card={drag.card} boardId={board.id} />
      ) : (
        // An empty layer would hide the bar while it flies to its place.
        !isResizing && (
          <DragLayer style={OVERLAY_STYLE}>
            {drag && (
              <div className="TimelineView__overlay" inert>
                <TimelineViewCard card={drag.card} settings={settings} />
              </div>
            )}
          </DragLayer>
        )
      )}
      {sectionDialog}
      <NewCardModal
        boardId={board.id}
        draft={draft}
        onClose={(card) => {
          // The draft is cleared in any case, which also covers closing without a new card. The
          // card is highlighted and revealed only if it was not reported as hidden and has a due
          // date.
          setDraft(null);
          if (!card || reportHiddenCard(card) || !card.dueDate) return;
          setNewCardId(card.id);
          keys.reveal(card.id);
        }}
      />
    </DragArea>
  );
}
