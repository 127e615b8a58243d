/*
 * Places a thumbnail in a corner of the window and lets the user move it by pointer or arrow keys,
 * or open it as a dialog. `useStickyDialog` decides which form is shown, while this component
 * keeps the corner and the drag. The position is calculated on each render from the corner, the
 * sizes and the window, and a drag overrides it until the pointer is released. A press goes
 * through pointer down, move and up, and then click, which share the `start` ref.
 */
import { type KeyboardEvent, type PointerEvent, type ReactNode, useContext, useRef, useState } from 'react';
import { I18nFormatsContext } from '../../../i18n/useI18n';
import { DRAG_DISTANCE } from '../drag/trackDrag';
import { useWindowSize } from '../layout/useWindowSize';
import { BackdropModal } from '../modals/BackdropModal';
import { Portal } from '../overlays/Portal';
import { classNames } from '../utils/classNames';
import { StickyDialogLabel } from './StickyDialogLabel';
import { StickyThumbnail } from './StickyThumbnail';
import { findNearestCorner, getCornerPoint, mirrorCorner, type StickyCorner } from './stickyCorners';
import { type StickyEvents, useStickyDialog } from './useStickyDialog';
import './Sticky.css';

interface StickyProps extends StickyEvents {
  /**
   * Names the thumbnail, the button that opens it and the dialog.
   */
  label: string;
  /** All sizes are in pixels. */
  width: number;
  height: number;
  maximizedWidth: number;
  maximizedHeight: number;
  /**
   * The gap to the window's edges, 20 by default. It also applies to the bottom unless
   * `bottomDistance` is given.
   */
  distance?: number | undefined;
  /** Keeps a bar at the bottom of the window free. */
  bottomDistance?: number | undefined;
  /** A corner is mirrored in right-to-left languages. */
  initialPosition?: StickyCorner | 'maximized' | undefined;
  /** Called when the thumbnail has been moved to a corner. */
  onStickToCorner?: (() => void) | undefined;
  children: { readonly thumbnail: ReactNode; readonly maximized: ReactNode };
}

/** A thumbnail that can be dragged to any corner of the window, and opens a dialog. Closing that closes both. */
export function Sticky({
  label,
  width,
  height,
  maximizedWidth,
  maximizedHeight,
  distance = 20,
  bottomDistance,
  initialPosition = 'top-left',
  onStickToCorner,
  children,
  ...events
}: StickyProps) {
  const isInitiallyOpen = initialPosition === 'maximized';
  // Final, so the thumbnail does not come back once the dialog has been closed.
  const sticky = useStickyDialog(events, { isFinal: true, isInitiallyOpen });
  const thumbnail = useRef<HTMLDivElement>(null);
  const viewport = useWindowSize();
  const size = { width, height, distance, bottomDistance };
  const isRightToLeft = useContext(I18nFormatsContext)?.direction === 'rtl';
  // Mirroring twice gives the same corner back, so this converts both from the stored corner to
  // the visible one and the other way.
  const mirror = (each: StickyCorner) => (isRightToLeft ? mirrorCorner(each) : each);
  /** As in a left-to-right language, so that the thumbnail changes sides with the rest of the window. */
  const [ltrCorner, setLtrCorner] = useState(isInitiallyOpen ? 'bottom-right' : initialPosition);
  const corner = mirror(ltrCorner);
  const [dragged, setDragged] = useState<{ x: number; y: number } | null>(null);
  // Where the current press began. It is a ref because changing it needs no render, and handlers
  // must see the new value at once.
  const start = useRef<{ x: number; y: number; hasMoved: boolean }>(null);
  const place = getCornerPoint(corner, size, viewport);
  const { x, y } = dragged ?? place;

  // Takes a visible corner. In a right-to-left language, `bottom-right` is stored as
  // `bottom-left`, which is then shown at the bottom right.
  const moveTo = (next: StickyCorner) => {
    setLtrCorner(mirror(next));
    onStickToCorner?.();
  };

  function handlePointerDown(event: PointerEvent<HTMLElement>): void {
    if (event.button !== 0) return;
    // Keeps the move and up events coming to the button when the pointer leaves it.
    event.currentTarget.setPointerCapture(event.pointerId);
    start.current = { x: event.clientX, y: event.clientY, hasMoved: false };
  }

  function handlePointerMove({ clientX, clientY }: PointerEvent): void {
    const { current } = start;
    if (!current) return;
    const offset = { x: clientX - current.x, y: clientY - current.y };
    // Once set, it stays set for this press, so moving back to the starting point is still a drag
    // and not a click.
    current.hasMoved ||= Math.hypot(offset.x, offset.y) > DRAG_DISTANCE;
    // The offset is measured from the start of the press and added to the corner's point. If the
    // corner is at x 780 and the pointer goes from 970 to 60, the thumbnail is at 780 - 910 =
    // -130.
    if (current.hasMoved) setDragged({ x: place.x + offset.x, y: place.y + offset.y });
  }

  function handlePointerEnd(): void {
    // Dropping it near the corner it came from also calls `onStickToCorner`.
    if (dragged) moveTo(findNearestCorner(dragged, size, viewport));
    setDragged(null);
  }

  function handleClick(): void {
    // The click that ends a drag opens nothing.
    const wasDragged = start.current?.hasMoved;
    // Cleared here and not on pointer up, because the click comes later and needs `hasMoved`. A
    // click from the keyboard has no press before it, finds null and opens the dialog.
    start.current = null;
    if (!wasDragged) sticky.open();
  }

  function handleKeyDown(event: KeyboardEvent): void {
    // `corner` is the visible one, so the keys follow the screen in both reading directions. From
    // `bottom-right`, ArrowUp leads to `top-right` and ArrowLeft to `bottom-left`.
    const [vertical, horizontal] = corner.split('-') as ['top' | 'bottom', 'left' | 'right'];
    const corners: Partial<Record<string, StickyCorner>> = {
      ArrowUp: `top-${horizontal}`,
      ArrowDown: `bottom-${horizontal}`,
      ArrowLeft: `${vertical}-left`,
      ArrowRight: `${vertical}-right`,
    };
    const next = corners[event.key];
    if (!next) return;
    // Also done when the thumbnail is already on that side, so that the arrow key does not scroll
    // the page.
    event.preventDefault();
    event.stopPropagation();
    if (next !== corner) moveTo(next);
  }

  if (sticky.isClosed) return null;
  return (
    <>
      <Portal>
        <StickyThumbnail
          ref={thumbnail}
          className={classNames('Sticky', dragged && 'Sticky--dragged')}
          data-corner={corner}
          label={label}
          isInvisible={sticky.isThumbnailInvisible}
          style={{ left: x, top: y, width, height }}
          openButtonProps={{
            onClick: handleClick,
            onKeyDown: handleKeyDown,
            onPointerDown: handlePointerDown,
            onPointerMove: handlePointerMove,
            onPointerUp: handlePointerEnd,
            onPointerCancel: handlePointerEnd,
          }}
          onClose={sticky.closeThumbnail}
        >
          {children.thumbnail}
        </StickyThumbnail>
      </Portal>
      <BackdropModal {...sticky.dialogProps} fromRef={thumbnail}>
        <div className="Sticky__maximized" style={{ width: maximizedWidth, height: maximizedHeight }}>
          <StickyDialogLabel label={label} />
          {children.maximized}
        </div>
      </BackdropModal>
    </>
  );
}
