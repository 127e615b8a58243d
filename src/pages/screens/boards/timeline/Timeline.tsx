/*
 * Draws a scrollable grid of days against tracks, mounting ruler cells, day columns, tracks and
 * bars only where they meet the `rendered` window. Days become pixels through `range.first` and
 * `dayWidth`, while vertical positions come ready-made from the layout. While `rendered` is null,
 * just the sized scroller, the body and the line for today exist. A press on free space serves
 * both scrolling and clicking: pointerdown starts the tracking, moves may revoke the click, and
 * the click handler reads the result afterwards.
 */
import { type KeyboardEventHandler, type MouseEvent, type PointerEvent, type Ref, useRef } from 'react';
import { DRAG_DISTANCE } from '../../../kit/drag/trackDrag';
import { classNames } from '../../../kit/utils/classNames';
import { hasIgnoreAncenster } from '../../../kit/utils/clickIgnore';
import type { CardBarSettings } from '../../../widgets/boardCalendar/CardBar';
import type { CalendarPeriod } from '../../../widgets/calendarGrid/calendarPeriod';
import { useIsWeekend } from '../../../widgets/calendarGrid/useIsWeekend';
import { TimelineBar } from './TimelineBar';
import { TimelineRuler } from './TimelineRuler';
import { type DaySpan, doSpansOverlap, fromDayNumber } from './timelineDays';
import type { TimelineDrag } from './timelineDrag';
import { getRowTop, ROW_HEIGHT, type TrackLayout } from './timelineTracks';
import type { TimelineWindow } from './useTimelineScroll';
import './Timeline.css';

interface TimelineProps {
  scrollerRef: Ref<HTMLDivElement>;
  bodyRef: Ref<HTMLDivElement>;
  /**
   * Must be ordered from top to bottom, because the last entry's bottom is taken as the height of
   * the whole body.
   */
  layout: readonly TrackLayout[];
  range: DaySpan;
  /**
   * The pixel rows and the days to mount. Null mounts no ruler, day columns, tracks or bars.
   */
  rendered: TimelineWindow | null;
  dayWidth: number;
  period: CalendarPeriod;
  isoWeekStartDay: number;
  /**
   * A day number on the same scale as `range`. Its line is drawn at `today + 0.5`, the middle of
   * the day's column.
   */
  today: number;
  settings: CardBarSettings;
  drag: TimelineDrag | null;
  /** During a drag, the tracks other than this one are dimmed. */
  highlightedTrackId: string | undefined;
  /**
   * Compared with the card's id and not with the bar's key, so each mounted bar of this card is
   * highlighted.
   */
  highlightedCardId: string | undefined;
  /** The bar that is in the tab order. It is rendered even if it is out of view. */
  focusedKey: string | undefined;
  onFocusedKeyChange: (key: string) => void;
  /**
   * Receives viewport coordinates (`clientX` and `clientY`), which the caller has to convert to a
   * day and a track.
   */
  onTrackEmptySpaceClick: (point: { x: number; y: number }) => void;
  onKeyDown: KeyboardEventHandler;
}

/** The ruler, the tracks and their bars. Only what is near the viewport is rendered. */
export function Timeline({
  scrollerRef,
  bodyRef,
  layout,
  range,
  rendered,
  dayWidth,
  period,
  isoWeekStartDay,
  today,
  settings,
  drag,
  highlightedTrackId,
  highlightedCardId,
  focusedKey,
  onFocusedKeyChange,
  onTrackEmptySpaceClick,
  onKeyDown,
}: TimelineProps) {
  const { onPointerDown, wasClicked } = useDragToScroll();
  const isWeekend = useIsWeekend();
  // Gives the starting edge of a day: with `range.first` 100 and `dayWidth` 40, day 103 starts at
  // 120. Days in a span are inclusive, so its far edge is `toX(last + 1)`, which is how the
  // content and the bars get their widths.
  const toX = (day: number) => (day - range.first) * dayWidth;
  const height = layout.at(-1)?.bottom ?? 0;
  const bars = rendered ? getRenderedBars(layout, rendered, focusedKey, drag?.key) : [];
  // If the focused bar has gone, for example because its card no longer has a bar, the first
  // mounted bar takes over. Without this fallback, every bar would have tabIndex -1 and Tab could
  // not reach them.
  const tabStop = bars.some(({ item }) => item.key === focusedKey) ? focusedKey : bars[0]?.item.key;

  // Browsers also send a click after a press that scrolled the timeline, so the target alone is
  // not enough: `wasClicked` must confirm that the pointer stayed within the drag distance.
  const handleClick = (event: MouseEvent) => {
    const target = event.target as Element;
    // React also bubbles clicks in popups, which are in portals.
    const isOnBar =
      !event.currentTarget.contains(target) || hasIgnoreAncenster(target) || target.closest('[data-bar]');
    if (!isOnBar && wasClicked()) onTrackEmptySpaceClick({ x: event.clientX, y: event.clientY });
  };
  return (
    <div ref={scrollerRef} className="Timeline" onPointerDown={onPointerDown}>
      <div className="Timeline__content" style={{ inlineSize: toX(range.last + 1) }}>
        {rendered && (
          <TimelineRuler
            period={period}
            isoWeekStartDay={isoWeekStartDay}
            range={range}
            rendered={rendered}
            dayWidth={dayWidth}
            today={today}
          />
        )}
        {/* biome-ignore lint/a11y/noStaticElementInteractions: keyboard users have the "Create" button. */}
        <div
          ref={bodyRef}
          className="Timeline__body"
          style={{ minBlockSize: height }}
          onClick={handleClick}
          onKeyDown={onKeyDown}
          onFocus={({ target }) => {
            // React's focus events bubble, so this one handler serves all bars through the
            // `data-bar` attribute that TimelineBar sets. Focus elsewhere in the body leaves the
            // last key in place.
            const key = target.closest<HTMLElement>('[data-bar]')?.dataset.bar;
            if (key !== undefined) onFocusedKeyChange(key);
          }}
        >
          {rendered &&
            getDays(rendered).map((day) => (
              <div
                key={day}
                className={classNames(
                  'Timeline__day',
                  period === 'quarter' && 'Timeline__day--noLine',
                  isWeekend(fromDayNumber(day)) && 'Timeline__day--isWeekend',
                )}
                style={{ insetInlineStart: toX(day), inlineSize: dayWidth }}
              />
            ))}
          <div className="Timeline__today" style={{ insetInlineStart: toX(today + 0.5) }} />
          {layout.map(
            ({ track, top, bottom }) =>
              rendered &&
              top < rendered.bottom &&
              bottom > rendered.top && (
                <section
                  key={track.id}
                  className={classNames(
                    'Timeline__track',
                    highlightedTrackId !== undefined &&
                      highlightedTrackId !== track.id &&
                      'Timeline__track--isDimmed',
                  )}
                  style={{ insetBlockStart: top, blockSize: bottom - top }}
                  aria-label={track.title}
                >
                  <h2 className="Timeline__trackTitle">
                    <span dir="auto">{track.title}</span>
                  </h2>
                </section>
              ),
          )}
          {bars.map(({ item, trackId, trackTitle, top }) => (
            <TimelineBar
              key={item.key}
              item={item}
              trackTitle={trackTitle}
              settings={settings}
              start={toX(Math.max(item.first, range.first))}
              width={toX(Math.min(item.last, range.last) + 1) - toX(Math.max(item.first, range.first))}
              top={top}
              isTabStop={item.key === tabStop}
              isDragged={item.key === drag?.key}
              isDimmed={highlightedTrackId !== undefined && highlightedTrackId !== trackId}
              isHighlighted={item.card.id === highlightedCardId}
            />
          ))}
        </div>
      </div>
    </div>
  );
}

/**
 * Both ends are included: first 5 and last 8 give 5, 6, 7 and 8.
 */
const getDays = ({ first, last }: DaySpan) =>
  Array.from({ length: last - first + 1 }, (_, index) => first + index);

/** Returns the bars in view. The focused and the dragged bar are always included, or they would lose the focus. */
function getRenderedBars(
  layout: readonly TrackLayout[],
  rendered: TimelineWindow,
  ...requiredKeys: readonly (string | undefined)[]
) {
  return layout.flatMap((row) =>
    row.track.items.flatMap((item, index) => {
      // The position depends on the item's index within its track, so it has to be computed before
      // anything is filtered out.
      const top = getRowTop(row, index);
      // A bar must overlap the window both in pixels vertically and in days horizontally. One that
      // ends exactly at the window's top edge is left out.
      const isInView =
        top < rendered.bottom && top + ROW_HEIGHT > rendered.top && doSpansOverlap(item, rendered);
      if (!isInView && !requiredKeys.includes(item.key)) return [];
      return [{ item, trackId: row.track.id, trackTitle: row.track.title, top }];
    }),
  );
}

/** Lets the user scroll by dragging the free space. */
function useDragToScroll() {
  // A ref rather than state, so that pointer moves cause no renders and the click handler reads
  // the latest value.
  const isClick = useRef(false);
  return {
    /** Whether the last press was a click on the free space: it neither scrolled nor began on a bar. */
    wasClicked: () => isClick.current,
    onPointerDown(event: PointerEvent<HTMLElement>) {
      // Cleared before any early return. Otherwise a press on a bar would keep the result of an
      // earlier press on free space.
      isClick.current = false;
      const { currentTarget: scroller, target, clientX, clientY, button } = event;
      // React also passes on presses from portals, whose targets are outside the scroller in the
      // DOM. The `contains` check keeps those from scrolling the timeline.
      const isFree = scroller.contains(target as Node) && !(target as Element).closest('[data-bar]');
      if (!isFree || button !== 0) return;
      isClick.current = true;
      // Each move is measured from this starting position and not from the previous move, so no
      // rounding errors add up. Starting at 500, a pointer that is 30 pixels to the right scrolls
      // to 470.
      const start = { left: scroller.scrollLeft, top: scroller.scrollTop };
      const controller = new AbortController();
      const { signal } = controller;
      // Listening on the window keeps the scrolling going when the pointer leaves the scroller.
      window.addEventListener(
        'pointermove',
        (move) => {
          const [x, y] = [move.clientX - clientX, move.clientY - clientY];
          // Within one press this goes only from true to false. A pointer that returns to where it
          // started still scrolls and does not count as a click.
          if (Math.hypot(x, y) > DRAG_DISTANCE) isClick.current = false;
          if (!isClick.current)
            scroller.scrollTo({ left: start.left - x, top: start.top - y, behavior: 'instant' });
        },
        { signal },
      );
      // Whichever event comes first aborts the shared signal, which removes the move listener and
      // all three of these at once.
      for (const type of ['pointerup', 'pointercancel', 'blur'])
        window.addEventListener(type, () => controller.abort(), { signal });
    },
  };
}
