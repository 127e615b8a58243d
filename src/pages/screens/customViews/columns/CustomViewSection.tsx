import { useDraggable } from '@dnd-kit/core';
import { countBy } from 'es-toolkit';
import { memo, useMemo, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import type { CustomViewCardEntry, CustomViewGroup } from '../../../data/customViews/CustomViewGroup';
import type { TaskGrouping } from '../../../data/customViews/CustomViewMetadata';
import { useScrollObserver } from '../../../kit/scroll/useScrollObserver';
import { classNames } from '../../../kit/utils/classNames';
import type { CardProps } from '../../../widgets/cards/Card';
import { ColumnFrame } from '../../../widgets/columns/ColumnFrame';
import { ColumnList, type ItemRequest } from '../../../widgets/columns/ColumnList';
import { useScrollState } from '../../../widgets/viewLayout/scrollStates';
import { CustomViewCard } from './CustomViewCard';
import { CustomViewSectionHeading, getHeadingText } from './CustomViewSectionHeading';
import { SubGroupHeader } from './SubGroupHeader';
import './CustomViewSection.css';

/** In pixels, including the gap below the card. */
const ESTIMATED_CARD_HEIGHT = { default: 110, compact: 60 };

/** What all columns of a view have in common. */
export interface CustomViewSectionSettings {
  readonly customViewId: string;
  readonly layout: 'default' | 'compact';
  /** Must have a stable identity. */
  readonly selectCard: CardProps['onSelect'];
  /** If set, the cards are listed under the days, weeks or months in which they were completed. */
  readonly subGrouping?: TaskGrouping | undefined;
  readonly isDoneStruckOut?: boolean | undefined;
  /** Whether the columns can be dragged. */
  readonly isSortable: boolean;
}

interface CustomViewSectionProps {
  section: CustomViewGroup;
  settings: CustomViewSectionSettings;
  /** Whether this is the placeholder of the column that is being dragged. */
  isDragging?: boolean | undefined;
  /** Whether this is the copy that follows the pointer. */
  isDragOverlay?: boolean | undefined;
  focusRequest?: ItemRequest | null | undefined;
}

/** A column that can be dragged by its header. */
export const SortableCustomViewSection = memo(function SortableCustomViewSection(
  props: CustomViewSectionProps,
) {
  const { setNodeRef, listeners } = useDraggable({
    id: props.section.id,
    disabled: !props.settings.isSortable,
  });
  return <CustomViewSection {...props} ref={setNodeRef} dragListeners={listeners} />;
});

interface DragProps {
  ref?: (element: HTMLElement | null) => void;
  dragListeners?: ReturnType<typeof useDraggable>['listeners'];
}

/** One column of a custom view: its heading and its cards. */
export function CustomViewSection({
  section: { id, heading, cards },
  settings,
  isDragging = false,
  isDragOverlay = false,
  focusRequest = null,
  ref,
  dragListeners,
}: CustomViewSectionProps & DragProps) {
  const { layout, isSortable, subGrouping } = settings;
  const { formatMessage } = useI18n();
  const [scroller, setScroller] = useState<HTMLElement | null>(null);
  const scroll = useScrollObserver(scroller);
  // A column that scrolls out of view is unmounted, and returns scrolled as it was.
  const { initialScroll, onScroll } = useScrollState(id);
  const headers = useMemo(() => (subGrouping ? findSubGroups(cards) : undefined), [subGrouping, cards]);
  const title = <CustomViewSectionHeading heading={heading} count={cards.length} />;
  return (
    <ColumnFrame
      ref={ref}
      className={classNames('CustomViewSection', layout === 'compact' && 'CustomViewSection--isCompact')}
      aria-label={getHeadingText(heading, formatMessage)}
      scroll={scroll}
      isSortable={isSortable}
      isDragging={isDragging}
      isDragOverlay={isDragOverlay}
      headerProps={{ onPointerDown: (event) => dragListeners?.onPointerDown?.(event) }}
      header={
        <h2 className="CustomViewSection__title">
          {isSortable ? (
            // The button takes the focus, from which Alt and an arrow key move the column.
            <button type="button" aria-keyshortcuts="Alt+ArrowLeft Alt+ArrowRight">
              {title}
            </button>
          ) : (
            title
          )}
        </h2>
      }
    >
      <ColumnList
        scroller={scroller}
        scrollerRef={setScroller}
        items={cards}
        dragIndex={-1}
        isVirtualized
        estimatedItemHeight={ESTIMATED_CARD_HEIGHT[layout]}
        focusRequest={focusRequest}
        scrollRequest={null}
        initialScroll={initialScroll}
        onScroll={isDragOverlay ? undefined : onScroll}
        renderRow={(entry, { index, isTabStop, measure }) => {
          const header = headers?.get(entry);
          return (
            <li key={entry.id} ref={measure} data-item-id={entry.id} data-index={index}>
              {header && subGrouping && <SubGroupHeader {...header} subGrouping={subGrouping} />}
              <CustomViewRow entry={entry} settings={settings} isTabStop={isTabStop} />
            </li>
          );
        }}
      />
    </ColumnFrame>
  );
}

interface CustomViewRowProps extends Pick<CustomViewSectionProps, 'settings'> {
  entry: CustomViewCardEntry;
  isTabStop: boolean;
}

const CustomViewRow = memo(function CustomViewRow({ entry, settings, isTabStop }: CustomViewRowProps) {
  return (
    <CustomViewCard
      customViewId={settings.customViewId}
      entry={entry}
      layout={settings.layout}
      isDoneStruckOut={settings.isDoneStruckOut}
      isTabStop={isTabStop}
      onSelect={settings.selectCard}
    />
  );
});

/** Returns the first card of each day, week or month, with what the header above it shows. */
function findSubGroups(cards: readonly CustomViewCardEntry[]) {
  const getStart = ({ subGroup }: CustomViewCardEntry) => subGroup?.value ?? 0;
  const counts = countBy(cards, getStart);
  const headers = new Map<CustomViewCardEntry, { timestamp: number; count: number }>();
  cards.forEach((entry, index) => {
    const timestamp = getStart(entry);
    const previous = cards[index - 1];
    if (timestamp === 0 || (previous && getStart(previous) === timestamp)) return;
    headers.set(entry, { timestamp, count: counts[timestamp] ?? 0 });
  });
  return headers;
}
