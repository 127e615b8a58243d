import { useSyncSectionsByBoard } from '../../../data/sections/useSyncSectionsByBoard';
import type { BoardViewProps } from '../boardViews';

/** Shows the board's sections side by side. */
export function KanbanView({ board }: BoardViewProps) {
  const sections = useSyncSectionsByBoard(board.id);
  return (
    <div className="KanbanView">
      {sections.map(({ id, name }) => (
        <h2 key={id}>{name}</h2>
      ))}
    </div>
  );
}
