import { type KeyboardEvent, type PointerEvent, useRef } from 'react';
import { useI18n } from '../../../../../i18n/useI18n';
import { useUnmount } from '../../../../kit/hooks/useUnmount';
import './BoardTableSizeHandle.css';

/** By how many pixels an arrow key changes the width. */
const KEY_STEP = 10;

/** A column can be wider, but screen readers report its width within a range. In pixels. */
const USUAL_MAX_WIDTH = 1000;

interface BoardTableSizeHandleProps {
  /** The name of the column. */
  name: string;
  /** In pixels. */
  width: number;
  /** Whether the column also moves, with Alt and the arrow keys. */
  isMovable: boolean;
  /** Called with the change in pixels. It is positive when the column gets wider. */
  onMove: (change: number) => void;
  onEnd: () => void;
  /** Called instead of `onEnd` when the user presses Escape. */
  onCancel: () => void;
}

/** The end edge of a column's header. Dragging it, or pressing an arrow key on it, changes the column's width. */
export function BoardTableSizeHandle({
  name,
  width,
  isMovable,
  onMove,
  onEnd,
  onCancel,
}: BoardTableSizeHandleProps) {
  const { direction } = useI18n();
  /** The pointer's last position. Null while the column is not being resized. */
  const lastX = useRef<number | null>(null);
  const moveBy = (change: number) => {
    if (change !== 0) onMove(direction === 'rtl' ? -change : change);
  };
  const start = (event: PointerEvent) => {
    // Otherwise the press would also start dragging the column.
    event.stopPropagation();
    if (event.button !== 0 || lastX.current !== null) return;
    event.currentTarget.setPointerCapture(event.pointerId);
    lastX.current = event.clientX;
  };
  const end = () => {
    if (lastX.current === null) return;
    lastX.current = null;
    onEnd();
  };
  const move = ({ clientX, buttons }: PointerEvent) => {
    if (lastX.current === null) return;
    // Another window can receive the release of the button.
    if (buttons === 0) return end();
    moveBy(clientX - lastX.current);
    lastX.current = clientX;
  };
  // Another member may delete the column's field.
  useUnmount(end);
  const handleKeyDown = (event: KeyboardEvent) => {
    if (event.key === 'Escape' && lastX.current !== null) {
      // Otherwise the key would also end the selection of cards.
      event.preventDefault();
      lastX.current = null;
      onCancel();
    }
    const step = { ArrowLeft: -KEY_STEP, ArrowRight: KEY_STEP }[event.key];
    if (!step || event.altKey) return;
    event.preventDefault();
    moveBy(step);
    onEnd();
  };
  return (
    // biome-ignore lint/a11y/useSemanticElements: an hr can be neither focused nor dragged
    <span
      role="separator"
      aria-orientation="vertical"
      aria-label={name}
      aria-valuenow={width}
      aria-valuemin={0}
      aria-valuemax={Math.max(width, USUAL_MAX_WIDTH)}
      aria-keyshortcuts={isMovable ? 'Alt+ArrowLeft Alt+ArrowRight' : undefined}
      tabIndex={0}
      className="BoardTableSizeHandle"
      onPointerDown={start}
      onPointerMove={move}
      onPointerUp={end}
      onPointerCancel={end}
      onKeyDown={handleKeyDown}
    />
  );
}
