/*
 * Renders one card as an absolutely placed bar that can be dragged, and supplies the card content
 * that the drag overlay reuses. The outer bar owns the position, the drag listeners and the data
 * attributes by which Timeline recognises it, while the inner content owns the title tooltip and
 * the assignees. The bar's pixel width flows inwards and decides how much room the assignees get.
 * Both layers take `isEditable` from the same settings, so a read-only board has neither dragging
 * nor edges.
 */
import { useDraggable } from '@dnd-kit/core';
import { memo, type ReactNode, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import type { CardRecord } from '../../../../model/records/CardRecord';
import { TooltipSmallInfo } from '../../../kit/tooltips/TooltipSmallInfo';
import { classNames } from '../../../kit/utils/classNames';
import { isEllipsisActive } from '../../../kit/utils/isEllipsisActive';
import { CardIndicatorAssigneesAutosize } from '../../../widgets/assignees/CardIndicatorAssigneesAutosize';
import { useAssignCard } from '../../../widgets/assignees/useAssignCard';
import { CardBar, type CardBarSettings } from '../../../widgets/boardCalendar/CardBar';
import { fromDayNumber } from './timelineDays';
import { ROW_HEIGHT, type TimelineItem } from './timelineTracks';
import type { BarDragData } from './useTimelineDrag';
import './TimelineBar.css';

/** Milliseconds until a title that is cut off is shown in full. */
const TITLE_DELAY = 400;
/** In pixels. */
const TITLE_OFFSET = 7;
/** The greatest width of an assignee, in pixels. */
const ASSIGNEE_WIDTH = 23;

/** A narrower bar has no room for its assignees, in pixels. */
const MIN_WIDTH_WITH_ASSIGNEES = 56;
/** How much of a bar the assignees may take from its title. */
const ASSIGNEES_SHARE = 0.4;

/**
 * Kept outside the component so that each render passes the same element. The `data-edge` values
 * tell which end of the bar was pressed.
 */
const EDGES = (
  <>
    <span className="TimelineBar__edge TimelineBar__edge--start" data-edge="start" />
    <span className="TimelineBar__edge TimelineBar__edge--end" data-edge="end" />
  </>
);

interface TimelineBarProps {
  item: TimelineItem;
  trackTitle: string;
  settings: CardBarSettings;
  /** In pixels. */
  start: number;
  /**
   * Also sets the room for assignees. A bar of 50 pixels is under the minimum and gets 0, which
   * hides them; a bar of 100 gets 40.
   */
  width: number;
  top: number;
  /**
   * Bars that are not the tab stop get tabIndex -1: they can still be focused by script or
   * pointer, but Tab skips them.
   */
  isTabStop: boolean;
  /** Whether this is the placeholder of the bar that is being dragged. */
  isDragged: boolean;
  isDimmed: boolean;
  isHighlighted: boolean;
}

/** The bar of a card, whose edges change its dates. */
export const TimelineBar = memo(function TimelineBar({
  item,
  trackTitle,
  settings,
  start,
  width,
  top,
  isTabStop,
  isDragged,
  isDimmed,
  isHighlighted,
}: TimelineBarProps) {
  const { card, key, first, last } = item;
  const { formatDate } = useI18n();
  // Travels with the drag, so that the drag handlers get the whole item and need not look it up by
  // its key.
  const data = { type: 'drag', item } satisfies BarDragData;
  // The bar's key identifies the draggable, the same value that is written to `data-bar` and that
  // `drag.key` is compared with. The card's id is exposed separately as `data-item-id`.
  const { setNodeRef, listeners } = useDraggable({ id: key, data, disabled: !settings.isEditable });
  // The set merges equal days, so a one-day bar reads as a single date, while a longer one reads
  // as two dates joined by a dash.
  const days = [...new Set([first, last])]
    .map((day) => formatDate(fromDayNumber(day), { hasTime: false }))
    .join(' – ');
  return (
    <div
      {...listeners}
      ref={setNodeRef}
      className={classNames(
        'TimelineBar',
        isDragged && 'TimelineBar--isDragged',
        isDimmed && 'TimelineBar--isDimmed',
        isHighlighted && 'TimelineBar--isHighlighted',
      )}
      style={{ insetInlineStart: start, inlineSize: width, insetBlockStart: top, blockSize: ROW_HEIGHT }}
      data-bar={key}
      data-item-id={card.id}
    >
      <TimelineViewCard
        card={card}
        settings={settings}
        isInTimeline
        tabIndex={isTabStop ? undefined : -1}
        description={`${trackTitle}, ${days}`}
        maxAssigneesWidth={width < MIN_WIDTH_WITH_ASSIGNEES ? 0 : width * ASSIGNEES_SHARE}
        overlay={settings.isEditable && EDGES}
      />
    </div>
  );
});

interface TimelineViewCardProps {
  card: CardRecord;
  settings: CardBarSettings;
  /** False for the copy that follows the pointer. */
  isInTimeline?: boolean | undefined;
  tabIndex?: number | undefined;
  /**
   * Reaches assistive technology as `aria-description`. It holds the track and the dates, which
   * sighted users read from the bar's position.
   */
  description?: string | undefined;
  /** In pixels. */
  maxAssigneesWidth?: number | undefined;
  /**
   * Drawn by CardBar on top of the card. The timeline passes the resize edges here; the copy under
   * the pointer passes nothing.
   */
  overlay?: ReactNode;
}

/** The content of a bar. */
export function TimelineViewCard({
  card,
  settings,
  isInTimeline,
  tabIndex,
  description,
  maxAssigneesWidth = Number.POSITIVE_INFINITY,
  overlay,
}: TimelineViewCardProps) {
  // Measured anew each time the mouse enters, since the cut depends on the bar's current width. A
  // resize while the mouse stays inside is not noticed until the next entry.
  const [isCut, setIsCut] = useState(false);
  return (
    <TooltipSmallInfo
      className="TimelineViewCard"
      text={card.name}
      isActive={isCut}
      delay={TITLE_DELAY}
      offset={TITLE_OFFSET}
    >
      {/* biome-ignore lint/a11y/noStaticElementInteractions: only measures whether the title is cut off. */}
      <div
        className="TimelineViewCard__card"
        onMouseEnter={({ currentTarget }) =>
          setIsCut(isEllipsisActive(currentTarget.querySelector<HTMLElement>('[data-row-focus]')))
        }
      >
        <CardBar
          card={card}
          settings={settings}
          canTitleRunOn
          isInTimeline={isInTimeline}
          tabIndex={tabIndex}
          aria-description={description}
          overlay={overlay}
          end={
            maxAssigneesWidth > 0 &&
            card.owners.length > 0 && (
              <Assignees card={card} maxWidth={maxAssigneesWidth} isEditable={settings.isEditable} />
            )
          }
        />
      </div>
    </TooltipSmallInfo>
  );
}

interface AssigneesProps {
  card: CardRecord;
  /**
   * Must be above 0, as the caller renders no assignees otherwise. The caller's default is
   * infinity, which lets the dragged copy show its owners at full width.
   */
  maxWidth: number;
  isEditable: boolean;
}

function Assignees({ card, maxWidth, isEditable }: AssigneesProps) {
  const assign = useAssignCard(card.id);
  // Never wider than the owners need and never narrower than one of them. Three owners with a
  // limit of 40 get min(69, 40) = 40. A bar of 56 pixels has a limit of 22.4, which is raised to
  // 23 so that one assignee fits.
  const width = Math.min(card.owners.length * ASSIGNEE_WIDTH, Math.max(maxWidth, ASSIGNEE_WIDTH));
  return (
    <span className="TimelineBar__assignees" style={{ inlineSize: width }}>
      <CardIndicatorAssigneesAutosize
        sectionId={card.sectionId}
        owners={card.owners}
        isEditable={isEditable}
        tabIndex={-1}
        size={16}
        justify="end"
        onChange={assign}
      />
    </span>
  );
}
