import { Navigate } from 'react-router';
import { useSyncQueryActiveGroceryBoardById } from '../../data/grocery/useSyncQueryActiveGroceryBoardById';
import { useRouteParams } from '../../navigation/routes/useRouteParams';
import { useExplainClosedBoard } from '../../widgets/closedPlaces/useExplainClosedBoard';
import { TasksLayout } from '../../widgets/viewLayout/TasksLayout';
import { GroceryRouteBoard } from './GroceryRouteBoard';
import { GroceryToolbar } from './GroceryToolbar';

/** Shows the grocery list in the URL. Leaves it, and says why, when it is archived or the user is no longer a member. */
export function GroceryBoardRoute() {
  const { selectedGroceryBoardId } = useRouteParams();
  const board = useSyncQueryActiveGroceryBoardById(selectedGroceryBoardId);
  useExplainClosedBoard(selectedGroceryBoardId, board);
  if (!board) return <Navigate replace to="/" />;
  return (
    <TasksLayout key={board.id} toolbar={<GroceryToolbar board={board} />}>
      <GroceryRouteBoard boardId={board.id} />
    </TasksLayout>
  );
}
