import { type Collision, DndContext, type DndContextProps, useDndContext, useSensors } from '@dnd-kit/core';
import { getEventCoordinates } from '@dnd-kit/utilities';
import { useEffect } from 'react';
import { flushSync } from 'react-dom';
import { FOCUSABLE } from '../focus/tabStops';
import { useLatest } from '../hooks/useLatest';
import { isTextField } from '../keys/isTextField';
import { SCROLLABLE_CONTAINER_CLASSNAME, scrollNearEnds } from './scrollNearEdges';
import { type DragTracking, trackDrag } from './trackDrag';
import { usePointerSensor } from './usePointerSensor';

const NO_COLLISIONS: Collision[] = [];
const findNoTarget = () => NO_COLLISIONS;

const noAnnouncement = () => undefined;

/**
 * Turns off dnd-kit's screen reader announcements, which read out raw IDs in English. Keyboard users move items with
 * shortcuts instead, and the focus follows the item.
 */
const SILENT_DRAG = {
  announcements: {
    onDragStart: noAnnouncement,
    onDragOver: noAnnouncement,
    onDragEnd: noAnnouncement,
    onDragCancel: noAnnouncement,
  },
  screenReaderInstructions: { draggable: '' },
  // dnd-kit's hidden elements would be invalid inside a list or table.
  container: document.body,
};

export interface DragAreaProps
  extends Pick<
    DndContextProps,
    'measuring' | 'onDragStart' | 'onDragOver' | 'onDragEnd' | 'onDragCancel' | 'children'
  > {
  onPoint?: DragTracking['onPoint'] | undefined;
  onFrame?: DragTracking['onFrame'] | undefined;
  /**
   * Finds the drop target among dnd-kit's sortable and droppable elements. Long lists and boards leave it out and find
   * what is under the pointer in `onPoint`, because dnd-kit would measure every item on each move.
   */
  collisionDetection?: DndContextProps['collisionDetection'];
}

/**
 * The frame of every drag. Inside it, `useDraggable` or `useSortable` makes an element draggable, and `DragLayer` shows
 * the copy under the pointer. All drags have these rules in common:
 *
 * - A drag starts once the pointer has moved further than it slips in a click.
 * - The surrounding element with `SCROLLABLE_CONTAINER_CLASSNAME` scrolls when the pointer nears its upper or lower edge.
 *   A view that scrolls otherwise does so in `onFrame`.
 * - Escape cancels the drag and nothing else. Other keys do nothing.
 * - Afterwards, the pressed control still has the focus, wherever the drop has moved it.
 */
export function DragArea({
  collisionDetection = findNoTarget,
  onPoint,
  onFrame,
  children,
  ...dndProps
}: DragAreaProps) {
  const sensors = useSensors(usePointerSensor());
  return (
    <DndContext
      {...dndProps}
      sensors={sensors}
      collisionDetection={collisionDetection}
      accessibility={SILENT_DRAG}
      // dnd-kit's own scrolling fails in right-to-left layouts, and starts as soon as an item near an edge is picked up.
      autoScroll={false}
    >
      <CurrentDrag onPoint={onPoint} onFrame={onFrame} />
      {children}
    </DndContext>
  );
}

/** Applies the rules while something is being dragged. */
function CurrentDrag({ onPoint, onFrame }: Pick<DragAreaProps, 'onPoint' | 'onFrame'>) {
  const { active, activatorEvent, over, draggableNodes, droppableContainers } = useDndContext();
  const id = active?.id;
  const getDragged = () => (id === undefined ? null : draggableNodes.get(id)?.node.current);

  const scrollList: DragTracking['onFrame'] = (point, elapsed) => {
    const item = droppableContainers.get(over?.id)?.node.current ?? getDragged();
    const list = item?.closest(`.${SCROLLABLE_CONTAINER_CLASSNAME}`);
    if (list) scrollNearEnds(list, point, elapsed);
  };
  const latest = useLatest({ onPoint, onFrame: onFrame ?? scrollList, getDragged });

  useEffect(() => {
    const press = activatorEvent && getEventCoordinates(activatorEvent);
    if (!press) return;
    const { getDragged } = latest.current;
    const returnFocus = holdFocus(getDragged);
    const controller = new AbortController();
    trackDrag(
      [press],
      {
        // Rendered at once, because a view compares what it finds with what it shows. Two movements in a row could
        // otherwise leave the first one's target.
        onPoint: (point) => flushSync(() => latest.current.onPoint?.(point)),
        onFrame: (point, elapsed) => latest.current.onFrame(point, elapsed),
      },
      controller.signal,
    );
    return () => {
      controller.abort();
      returnFocus();
    };
  }, [activatorEvent, latest]);
  return null;
}

/**
 * Returns a function that focuses the pressed control again if the drop has taken the focus from it, for example by
 * mounting the item in another column.
 */
function holdFocus(getItem: () => HTMLElement | null | undefined): () => void {
  const listControls = () => {
    const item = getItem();
    return item ? [item, ...item.querySelectorAll<HTMLElement>(FOCUSABLE)] : [];
  };
  const pressed = document.activeElement as HTMLElement;
  const index = listControls().indexOf(pressed);
  // The press has also focused a title by which the item was picked up. It was not meant to be edited.
  if (index !== -1 && isTextField(pressed)) {
    pressed.blur();
    return () => {};
  }
  return () =>
    requestAnimationFrame(() => {
      if (document.activeElement !== document.body) return;
      // After Escape, the browser would take this for focus by keyboard, which opens texts for editing.
      listControls()[index]?.focus({ preventScroll: true, focusVisible: false });
    });
}
