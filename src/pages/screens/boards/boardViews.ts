import type { ComponentType } from 'react';
import { BoardViewType } from '../../../model/enums/BoardViewType';
import type { BoardRecord } from '../../../model/records/BoardRecord';
import { LazyModule } from '../../kit/hooks/LazyModule';
import type { SelectCard } from './useSelectCard';

/** The props of every view of a board. A view is mounted anew for each board. */
export interface BoardViewProps {
  board: BoardRecord;
  selectCard: SelectCard;
}

type BoardViewModule = LazyModule<ComponentType<BoardViewProps>>;

export const KANBAN_VIEW: BoardViewModule = new LazyModule(
  async () => (await import('./kanban/KanbanView')).KanbanView,
);

const BOARD_VIEWS: Partial<Record<BoardViewType, BoardViewModule>> = {
  [BoardViewType.Kanban]: KANBAN_VIEW,
};

/** Returns the view that shows the board. Other clients can store a view that doesn't exist here. */
export function getBoardView({ webPreferredView }: BoardRecord) {
  const module = BOARD_VIEWS[webPreferredView];
  return module
    ? { viewType: webPreferredView, module }
    : { viewType: BoardViewType.Kanban, module: KANBAN_VIEW };
}
