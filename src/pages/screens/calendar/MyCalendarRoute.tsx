/*
 * Renders the calendar screen and connects the hooks behind it. The chosen view gives a range of
 * days, that range decides which items are loaded, and the same items go to the agenda, the hours
 * grid or the month grid. Tiles in those grids don't change anything themselves: they call the
 * actions supplied through context, which open a pane, open a menu, start a drag or apply a
 * change. Pointer drags and actions share one route for applying a change, and keyboard focus is
 * told which item to follow afterwards. During a drag or preview, the items shown are frozen.
 */
import { isWithinInterval, startOfDay } from 'date-fns';
import { useAtom, useAtomValue } from 'jotai';
import {
  type CSSProperties,
  type KeyboardEvent,
  useDeferredValue,
  useEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { providerErrorNotifier } from '../../data/calendar/accounts/providerErrorNotifier';
import { thirdPartyCalendarsApi } from '../../data/calendar/accounts/thirdPartyCalendarsApi';
import {
  myCalendarShowWeekendState,
  myCalendarSidebarState,
} from '../../data/calendar/myCalendar/myCalendarSettings';
import { getMidnight } from '../../data/tasks/localDates';
import { SCROLLABLE_CONTAINER_CLASSNAME } from '../../kit/drag/scrollNearEdges';
import { useNow2 } from '../../kit/hooks/useNow2';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { classNames } from '../../kit/utils/classNames';
import type { CalendarCreation } from '../../widgets/calendarGrid/CalendarCreation';
import { CALENDAR_SIDE_PANEL_WIDTH } from '../../widgets/calendarGrid/CalendarSidePanel';
import {
  CalendarItemActionsContext,
  type DraggableItem,
  getCalendarItemId,
} from '../../widgets/calendarGrid/items/CalendarItemActions';
import { MyCalendarAllDayRow } from '../../widgets/calendarGrid/MyCalendarAllDayRow';
import { MyCalendarCellsContent } from '../../widgets/calendarGrid/MyCalendarCellsContent';
import { MyCalendarMonthViewContent } from '../../widgets/calendarGrid/MyCalendarMonthViewContent';
import { useCalendarView, useFollowToday } from '../../widgets/calendarGrid/useCalendarView';
import { listShownDays, useIsWeekend } from '../../widgets/calendarGrid/useIsWeekend';
import { useEventOperations } from '../../widgets/events/edit/useEventOperations';
import { useLastViewed } from '../../widgets/viewLayout/useLastViewed';
import { AGENDA_DAYS } from './agenda/agendaRows';
import { MyCalendarAgendaContent } from './agenda/MyCalendarAgendaContent';
import { type DropChange, getDropChange, isQuestionNeeded } from './drag/calendarDrop';
import { useApplyDrop } from './drag/useApplyDrop';
import { useCalendarDrag } from './drag/useCalendarDrag';
import { MyCalendarHeader } from './MyCalendarHeader';
import { MyCalendarPanes, type OpenedItem } from './MyCalendarPanes';
import { MyCalendarSidebar } from './sidebar/MyCalendarSidebar';
import { MyCalendarToolbar } from './toolbar/MyCalendarToolbar';
import { useCalendarActions } from './useCalendarActions';
import { useCalendarData } from './useCalendarData';
import { useCreation } from './useCreation';
import { useItemMenu } from './useItemMenu';
import { useKeyMoves } from './useKeyMoves';
import { findItem, useSavedItemFocus } from './useSavedItemFocus';
import { useScrollToNow } from './useScrollToNow';
import { useTileFocus } from './useTileFocus';
import './MyCalendarRoute.css';

/** The user's events, tasks and cards on one time axis. */
export function MyCalendarRoute() {
  const { formatMessage } = useI18n();
  useLastViewed('mycalendar');
  useDisableBrokenAccounts();
  const now = useNow2();
  const view = useCalendarView({ mode: 'my_calendar' });
  useFollowToday(view, now);
  const { period, startDate, dateRange, isoWeekStartDay } = view;
  // Day and week are the two periods drawn against hours. The flag picks the content below, and it
  // also tells the actions and the scrolling to the present moment whether hours exist at all.
  const hasHours = period === 'day' || period === 'week';
  const showWeekend = useAtomValue(myCalendarShowWeekendState);
  const isWeekend = useIsWeekend();
  // A number rather than a Date, so the memo below compares it by value and isn't recomputed when
  // the view hands over a new Date for the same day.
  const firstDay = startOfDay(dateRange[0]).getTime();
  // A single day is shown even if it falls on a weekend that the setting hides; only the longer
  // periods go through the weekend filter.
  const days = useMemo(
    () => (period === 'day' ? [firstDay] : listShownDays(firstDay, showWeekend, isWeekend)),
    [firstDay, period, showWeekend, isWeekend],
  );
  const isAgenda = period === 'agenda';
  // Both ends are included, hence the minus one: an agenda of 10 days would end 9 midnights after
  // the first. The agenda sets its own end because it doesn't stop at the end of the view's range.
  const lastDay = isAgenda ? getMidnight(firstDay, AGENDA_DAYS - 1) : startOfDay(dateRange[1]).getTime();
  const data = useCalendarData(view, firstDay, lastDay);
  const { accounts, loading } = data;

  const [opened, setOpened] = useState<OpenedItem | null>(null);
  const close = useStableCallback(() => setOpened(null));
  const [preview, setPreview] = useState<CalendarCreation | null>(null);
  // The time whose "show more" is expanded, or null for none. The hours grid and the month grid
  // share it, and starting a drag or opening an item resets it.
  const [showMoreTime, setShowMoreTime] = useState<number | null>(null);
  const [isPanelOpen, setIsPanelOpen] = useAtom(myCalendarSidebarState);
  // Listing thousands of tasks without a date must not delay the calendar.
  const hasPanel = useDeferredValue(true, false);

  // Cards and tasks give null here, so the event operations only ever get an external event as the
  // open one.
  const openEvent = opened?.item.type === 'external' ? opened.item.entity : null;
  // The same isMoving goes to the event operations and to the applying of drops, so both take
  // account of a move by keyboard that is under way.
  const { isMoving, onStep } = useKeyMoves();
  const operations = useEventOperations({ openEvent, onClose: close, isMoving });
  const { applyDrop: apply, question } = useApplyDrop(operations, isMoving);
  // Serves pointer drops as well as the actions. A null change is still handed to apply, but only
  // a change that needs a question asks the focus to follow later. followLater is initialised
  // further down, so this must not be called while the component renders.
  const applyDrop = (item: DraggableItem, change: DropChange | null) => {
    apply(change);
    if (change && isQuestionNeeded(change)) followLater(getCalendarItemId(item));
  };
  // A drop is judged by the clock at the moment of release, not by the `now` of the last render,
  // which may be older.
  const { area, startDrag, overlay } = useCalendarDrag({
    onStart: () => setShowMoreTime(null),
    // The press may have taken the focus from everything, and a drop removes the pressed tile.
    onEnd: (item) => follow(getCalendarItemId(item)),
    onDrop: (item, drop) => applyDrop(item, getDropChange(item, drop, Date.now())),
  });
  // What arrives from elsewhere during a drag must not move the days and hours under the pointer.
  const sources = useHeldValue(data.sources, area !== null || preview !== null);
  // The menu opens an item straight on its chat. Deleting and answering return promises that
  // nothing here waits for, which the void operators make explicit.
  const menu = useItemMenu({
    onOpenActivity: (item) => setOpened({ item, chatVisible: true }),
    onDelete: (item) => void operations.handleDelete(item),
    onResponseStatusChange: (item, status) => void operations.handleResponseStatusChange(item, status),
  });
  // Replaces the whole opened state, so options of the item opened before don't carry over. An
  // agenda card, for instance, passes chatVisible: true from its indicators, while a plain click
  // on the row passes nothing.
  const open = useStableCallback((item: OpenedItem['item'], options?: object) => {
    setShowMoreTime(null);
    setOpened({ item, ...options });
  });
  const actions = useCalendarActions({
    open,
    openMenu: menu.openMenu,
    startDrag,
    hasHours,
    applyDrop,
    onStep,
    showDay(time) {
      // Both ends count as inside the interval, so a time already in the shown range leaves the
      // view where it is.
      if (!isWithinInterval(time, { start: dateRange[0], end: dateRange[1] })) view.navigateToDate(time);
    },
  });

  const grid = useRef<HTMLElement>(null);
  const scroller = useRef<HTMLDivElement>(null);
  // A null range stands for the month and the agenda, which have no hours to scroll to.
  const getVisiblePart = useScrollToNow(scroller, hasHours ? dateRange : null, now);
  // Turns an id from the focus handling back into its item, so that a key can move it. The search
  // covers the sources as shown, and an id that isn't among them does nothing.
  const moveHidden = (id: string, event: KeyboardEvent) => {
    const item = findItem(sources, (other) => getCalendarItemId(other) === id);
    if (item) actions.moveByKey(item, event);
  };
  const { handlers, follow, followLater } = useTileFocus(grid, moveHidden, sources, days);
  // The focus for a newly created item builds on the same follow function that a finished drag
  // uses, so useTileFocus has to run first.
  const focusCreated = useSavedItemFocus(grid, sources, opened, follow);
  const {
    create,
    defaultCalendar,
    element: creation,
  } = useCreation(operations.getSendUpdatesDecision, focusCreated);
  // The agenda lists its chosen date first, so a position further down would hide it. The other
  // views keep their scroll position.
  const selectDate = (date: number) => {
    if (isAgenda) scroller.current?.scrollTo({ top: 0 });
    view.navigateToDate(date);
  };
  const { isReady } = thirdPartyCalendarsApi.useProviders();
  const isBusy = loading || !isReady || operations.eventIsUpdating;

  const gridProps = { days, isWeekend, sources, now, onCreate: create };
  // Day and week share the key 'hours', so switching between them keeps the scrolling element,
  // while the month and the agenda each mount a new one. The panel width drops to 0px in the
  // agenda even when the panel is set to open, because the agenda doesn't render it.
  return (
    <CalendarItemActionsContext value={actions}>
      <div
        className="MyCalendarRoute"
        style={
          {
            '--MyCalendarRoute-panel': isPanelOpen && !isAgenda ? CALENDAR_SIDE_PANEL_WIDTH : '0px',
          } as CSSProperties
        }
      >
        <MyCalendarToolbar view={view} accounts={accounts} loading={isBusy} onDateSelected={selectDate} />
        <section
          ref={grid}
          aria-label={formatMessage('_.tasks.myCalendar')}
          className={classNames('MyCalendarGrid', area !== null && 'MyCalendarGrid--isDragging')}
          {...handlers}
        >
          {!isAgenda && (
            <MyCalendarHeader
              days={days}
              now={now}
              isMonth={period === 'month'}
              onDayClick={view.navigateToDay}
            />
          )}
          <div
            // Another view starts at its own top.
            key={hasHours ? 'hours' : period}
            ref={scroller}
            className={`MyCalendarGrid__scroller ${SCROLLABLE_CONTAINER_CLASSNAME}`}
          >
            {isAgenda && <MyCalendarAgendaContent sources={sources} dateRangeStart={firstDay} now={now} />}
            {hasHours && (
              <>
                <MyCalendarAllDayRow {...gridProps} />
                <MyCalendarCellsContent
                  {...gridProps}
                  period={period}
                  preview={preview}
                  previewColor={defaultCalendar?.color}
                  onPreviewChange={setPreview}
                  getVisiblePart={getVisiblePart}
                  showMoreTime={showMoreTime}
                  onShowMoreChange={setShowMoreTime}
                />
              </>
            )}
            {period === 'month' && (
              <MyCalendarMonthViewContent
                {...gridProps}
                month={startDate}
                dateRangeStart={dateRange[0]}
                dateRangeEnd={dateRange[1]}
                isoWeekStartDay={isoWeekStartDay}
                showWeekend={showWeekend}
                navigateToDay={view.navigateToDay}
                showMoreTime={showMoreTime}
                onShowMoreChange={setShowMoreTime}
              />
            )}
          </div>
        </section>
        {!isAgenda && hasPanel && (
          <MyCalendarSidebar isOpen={isPanelOpen} onOpenChange={setIsPanelOpen} isOver={area === 'sidebar'} />
        )}
        {creation}
      </div>
      <MyCalendarPanes opened={opened} operations={operations} loading={isBusy} onClose={close} />
      {menu.element}
      {overlay}
      {question}
      {operations.dialogs}
    </CalendarItemActionsContext>
  );
}

/** Returns the last value from before `isHeld` was set, until it is set no longer. */
function useHeldValue<Value>(value: Value, isHeld: boolean): Value {
  const [held, setHeld] = useState(value);
  // Setting state during render makes React render again at once, before the children. The
  // comparison ends that loop, and skipping it while held is what keeps the older value.
  if (!isHeld && held !== value) setHeld(value);
  return isHeld ? held : value;
}

/** An account whose token can't be renewed any more asks to be connected again. */
function useDisableBrokenAccounts(): void {
  const { disableProvider } = thirdPartyCalendarsApi.useProviders();
  // The arrow function returns the result of subscribe, which React runs as the cleanup on unmount
  // or before subscribing again.
  useEffect(
    () => providerErrorNotifier.subscribe(({ payload }) => disableProvider(payload.providerId)),
    [disableProvider],
  );
}
