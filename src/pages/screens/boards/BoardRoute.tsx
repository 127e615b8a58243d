import { Navigate, useLocation } from 'react-router';
import type { BoardRecord } from '../../../model/records/BoardRecord';
import { useSyncQueryActiveBoardById } from '../../data/boards/useSyncQueryActiveBoardById';
import { useLazyModule } from '../../kit/hooks/LazyModule';
import { getNotFoundListUrl } from '../../navigation/routes/urls';
import { useRouteParams } from '../../navigation/routes/useRouteParams';
import { TasksLayout } from '../../widgets/viewLayout/TasksLayout';
import { getBoardView } from './boardViews';
import { BoardDrawers } from './drawers/BoardDrawers';
import { CardSelectionLayer } from './selection/CardSelectionLayer';
import { BoardToolbar } from './toolbar/BoardToolbar';
import { useSelectCard } from './useSelectCard';

/** Shows the board in the URL. Leaves it as soon as it is archived or the user is no longer a member. */
export function BoardRoute() {
  const { search } = useLocation();
  const board = useSyncQueryActiveBoardById(useRouteParams().selectedBoardId);
  if (!board) return <Navigate replace to={getNotFoundListUrl(search)} />;
  return <BoardRouteInner key={board.id} board={board} />;
}

function BoardRouteInner({ board }: { board: BoardRecord }) {
  const View = useLazyModule(getBoardView(board).module, true);
  const selectCard = useSelectCard();
  return (
    <TasksLayout toolbar={<BoardToolbar board={board} />}>
      {View && <View board={board} selectCard={selectCard} />}
      <CardSelectionLayer board={board} viewType={getBoardView(board).viewType} />
      <BoardDrawers board={board} />
    </TasksLayout>
  );
}
