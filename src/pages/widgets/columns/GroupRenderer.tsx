import { useVirtualizer } from '@tanstack/react-virtual';
import {
  type CSSProperties,
  type FocusEvent,
  type ReactNode,
  useCallback,
  useId,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { SimpleScrollView } from '../../kit/scroll/SimpleScrollView';
import { useScrollObserver } from '../../kit/scroll/useScrollObserver';
import { classNames } from '../../kit/utils/classNames';
import type { MultiColumnGroup, MultiColumnItem } from './MultiColumnGroup';
import { type RenderItem, SortableItem } from './SortableItem';
import type { FocusRequest } from './useColumnKeys';
import type { MultiColumnController } from './useMultiColumnView';
import { useSlidingItems } from './useSlidingItems';
import './GroupRenderer.css';

/** The height, in pixels, that is assumed for an item until it has been measured. */
const ESTIMATED_ITEM_HEIGHT = 70;
/** How many pixels are rendered beyond each edge of the viewport. */
const OVERSCAN = 200;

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
  renderTitle?: ((group: MultiColumnGroup) => ReactNode) | undefined;
  renderSubtitle?: ((group: MultiColumnGroup) => ReactNode) | undefined;
  renderFooter: (groupId: string, tools: GroupFooterTools) => ReactNode;
}

/** Renders one column with its title, items and footer. */
export function GroupRenderer<Item extends MultiColumnItem>({
  group,
  items,
  renderItem,
  rootController: { draggedItem, overGroupId, isItemSortable, getDragId, disableRepositionInGroup },
  isVirtualized,
  focusRequest,
  animationIndex,
  renderTitle,
  renderSubtitle,
  renderFooter,
}: GroupRendererProps<Item>) {
  const titleId = useId();
  const list = useRef<HTMLUListElement>(null);
  const [scroller, setScroller] = useState<HTMLElement | null>(null);
  const { scrolledToTop, scrolledToBottom } = useScrollObserver(scroller);
  const virtualizer = useVirtualizer({
    enabled: isVirtualized,
    // The overscan leaves enough time for an asynchronous render.
    useFlushSync: false,
    count: items.length,
    getScrollElement: () => scroller,
    getItemKey: useCallback((index: number) => items[index]?.id ?? index, [items]),
    estimateSize: () => ESTIMATED_ITEM_HEIGHT,
    overscan: Math.ceil(OVERSCAN / ESTIMATED_ITEM_HEIGHT),
    initialRect: { width: 0, height: window.innerHeight },
  });
  const virtualItems = virtualizer.getVirtualItems();
  const firstIndex = virtualItems[0]?.index ?? 0;
  const shown = isVirtualized ? items.slice(firstIndex, firstIndex + virtualItems.length) : items;
  useSlidingItems(list, items);

  const [scrollRequest, setScrollRequest] = useState<{ itemId: string } | null>(null);
  const handledRequests = useRef(new WeakSet<object>());
  useLayoutEffect(() => {
    for (const request of [scrollRequest, focusRequest]) {
      if (!request || handledRequests.current.has(request)) continue;
      const index = items.findIndex(({ id }) => id === request.itemId);
      if (index === -1) continue;
      const element = list.current?.children[index - firstIndex];
      if (!element) {
        virtualizer.scrollToIndex(index);
        continue;
      }
      handledRequests.current.add(request);
      if (request === focusRequest)
        element.querySelector<HTMLElement>('[data-row-focus]')?.focus({ preventScroll: true });
      revealInColumn(element as HTMLElement, request === focusRequest ? 'instant' : 'smooth');
    }
  });
  const scrollIntoView = useCallback((itemId: string) => setScrollRequest({ itemId }), []);

  const [focusedId, setFocusedId] = useState<string>();
  const tabStop = shown.find(({ id }) => id === focusedId) ?? shown[0];
  const rememberFocus = ({ target }: FocusEvent) => {
    const id = target.closest<HTMLElement>('[data-item-id]')?.dataset.itemId;
    if (id !== undefined) setFocusedId(id);
  };

  const dragIndex = draggedItem && overGroupId === group.id ? items.indexOf(draggedItem) : -1;
  return (
    <section
      className={classNames(
        'GroupRenderer',
        items.length > 0 && 'GroupRenderer--hasItems',
        !scrolledToTop && 'GroupRenderer--hasMoreAbove',
        !scrolledToBottom && 'GroupRenderer--hasMoreBelow',
      )}
      style={{ '--animation-index': animationIndex } as CSSProperties}
      aria-labelledby={titleId}
    >
      <header className="GroupRenderer__head">
        <h2 id={titleId} className="u-cut" dir="auto" data-private="lipsum">
          {renderTitle?.(group) ?? group.title}
        </h2>
        {renderSubtitle && <span className="GroupRenderer__subtitle">{renderSubtitle(group)}</span>}
      </header>
      <SimpleScrollView ref={setScroller} className="GroupRenderer__content" tabIndex={-1}>
        <ul
          ref={list}
          className="GroupRenderer__items"
          onFocus={rememberFocus}
          // The number of items above the rendered range, not counting the dragged item.
          data-first-index={dragIndex !== -1 && dragIndex < firstIndex ? firstIndex - 1 : firstIndex}
          style={
            isVirtualized
              ? { blockSize: virtualizer.getTotalSize(), paddingBlockStart: virtualItems[0]?.start }
              : undefined
          }
        >
          {shown.map((item, offset) => (
            <SortableItem
              key={item.id}
              model={item}
              groupId={group.id}
              dragId={getDragId(item, group.id)}
              index={firstIndex + offset}
              disabledDrag={!isItemSortable(item)}
              isDragging={firstIndex + offset === dragIndex}
              isVirtualized={isVirtualized}
              isTabStop={item === tabStop}
              renderItem={renderItem}
              measure={isVirtualized ? virtualizer.measureElement : undefined}
            />
          ))}
        </ul>
      </SimpleScrollView>
      <footer className="GroupRenderer__foot">
        {renderFooter(group.id, { scrolledToBottom, scrollIntoView })}
      </footer>
      {disableRepositionInGroup && dragIndex !== -1 && (
        <div className="GroupRenderer__dropZone">
          <FormattedMessage id="GroupRenderer.dropHere" />
        </div>
      )}
    </section>
  );
}

/**
 * Scrolls by the item's layout position. `scrollIntoView` on the item would use its mid-animation position.
 */
function revealInColumn(item: HTMLElement, behavior: ScrollBehavior): void {
  const scroller = item.parentElement?.parentElement;
  if (!scroller) return;
  const lowest = item.offsetTop + item.offsetHeight - scroller.clientHeight;
  scroller.scrollTo({ top: Math.min(item.offsetTop, Math.max(scroller.scrollTop, lowest)), behavior });
  scroller.scrollIntoView({ block: 'nearest', inline: 'nearest', behavior });
}
