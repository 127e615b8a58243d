/*
 * Draws one column: a `ColumnFrame` with a title and a footer from callbacks, around a
 * `ColumnList` of `SortableItem` rows. The scrolling element is kept in state here and shared by
 * the scroll observer, which tells the frame and the footer whether either end is reached, and by
 * the list, which scrolls it. The footer can hand back an item ID, which goes down to the list as
 * a scroll request. The root controller's drag state decides which row is the placeholder and
 * whether the drop hint appears.
 */
import { type CSSProperties, type ReactNode, useCallback, useId, useState } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { useScrollObserver } from '../../kit/scroll/useScrollObserver';
import { useScrollState } from '../viewLayout/scrollStates';
import { ColumnFrame } from './ColumnFrame';
import { ColumnList, type ItemRequest } from './ColumnList';
import type { MultiColumnGroup, MultiColumnItem } from './MultiColumnGroup';
import { type RenderItem, SortableItem } from './SortableItem';
import type { FocusRequest } from './useColumnKeys';
import type { MultiColumnController } from './useMultiColumnView';
import './GroupRenderer.css';

/** The height, in pixels, that is assumed for an item until it has been measured. */
const ESTIMATED_ITEM_HEIGHT = 70;

/** The props that `MultiColumnView` passes to each column. */
export interface GroupRenderProps<Item> {
  group: MultiColumnGroup;
  items: readonly Item[];
  renderItem: RenderItem<Item>;
  rootController: MultiColumnController<Item>;
  /** Whether only the items near the viewport are rendered. */
  isVirtualized: boolean;
  focusRequest: FocusRequest | null;
}

export interface GroupFooterTools {
  readonly scrolledToBottom: boolean;
  /** Scrolls to an item as soon as it appears in the column. */
  readonly scrollIntoView: (itemId: string) => void;
}

interface GroupRendererProps<Item> extends GroupRenderProps<Item> {
  /** Staggers the columns' entrance animations. */
  animationIndex: number;
  /**
   * If this is missing or returns null or undefined, `group.title` is shown instead.
   */
  renderTitle?: ((group: MultiColumnGroup) => ReactNode) | undefined;
  /**
   * Without this function the header has no subtitle element, even if `group.subtitle` is set.
   */
  renderSubtitle?: ((group: MultiColumnGroup) => ReactNode) | undefined;
  renderFooter: (groupId: string, tools: GroupFooterTools) => ReactNode;
}

/** Renders one column with its title, items and footer. */
export function GroupRenderer<Item extends MultiColumnItem>({
  group,
  items,
  renderItem,
  rootController: {
    draggedItem,
    overGroupId,
    isItemSortable,
    getDragId,
    getHeldHeight,
    disableRepositionInGroup,
  },
  isVirtualized,
  focusRequest,
  animationIndex,
  renderTitle,
  renderSubtitle,
  renderFooter,
}: GroupRendererProps<Item>) {
  const titleId = useId();
  // State rather than a ref, because the element exists only after the first commit. Setting it
  // renders the column again, so that the observer and the list receive it.
  const [scroller, setScroller] = useState<HTMLElement | null>(null);
  const scroll = useScrollObserver(scroller);
  const [scrollRequest, setScrollRequest] = useState<ItemRequest | null>(null);
  // Each call creates a new object, even for the same ID. `ColumnList` remembers handled requests
  // by identity, so a reused object would scroll only once. The item may still be absent, as the
  // request waits until it appears.
  const scrollIntoView = useCallback((itemId: string) => setScrollRequest({ itemId }), []);

  // The index of the placeholder, or -1 while nothing is dragged or the pointer is over another
  // column. The search is by identity, so `items` must contain the very object that the controller
  // holds as `draggedItem`.
  const dragIndex = draggedItem && overGroupId === group.id ? items.indexOf(draggedItem) : -1;
  return (
    <ColumnFrame
      className="GroupRenderer"
      style={{ '--animation-index': animationIndex } as CSSProperties}
      aria-labelledby={titleId}
      scroll={scroll}
      header={
        <>
          <h2 id={titleId} className="u-cut" dir="auto" data-private="lipsum">
            {renderTitle?.(group) ?? group.title}
          </h2>
          {renderSubtitle && <span className="GroupRenderer__subtitle">{renderSubtitle(group)}</span>}
        </>
      }
      footer={renderFooter(group.id, { scrolledToBottom: scroll.scrolledToBottom, scrollIntoView })}
    >
      <ColumnList
        {...useScrollState(group.id)}
        scroller={scroller}
        scrollerRef={setScroller}
        items={items}
        dragIndex={dragIndex}
        isVirtualized={isVirtualized}
        estimatedItemHeight={ESTIMATED_ITEM_HEIGHT}
        focusRequest={focusRequest}
        scrollRequest={scrollRequest}
        renderRow={(item, row) => (
          <SortableItem
            key={item.id}
            {...row}
            model={item}
            groupId={group.id}
            dragId={getDragId(item, group.id)}
            minHeight={getHeldHeight(item.id)}
            disabledDrag={!isItemSortable(item)}
            renderItem={renderItem}
          />
        )}
      />
      {disableRepositionInGroup && dragIndex !== -1 && (
        <div className="GroupRenderer__dropZone">
          <FormattedMessage id="GroupRenderer.dropHere" />
        </div>
      )}
    </ColumnFrame>
  );
}
