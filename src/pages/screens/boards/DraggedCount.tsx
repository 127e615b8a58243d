import './DraggedCount.css';

/** The number of dragged cards, in the corner of the copy that follows the pointer. */
export function DraggedCount({ count }: { count: number }) {
  return count > 1 && <span className="DraggedCount">{count}</span>;
}
