import { useNavigate } from 'react-router';
import { useWhileMounted } from '../../kit/hooks/useWhileMounted';
import { useRouterSelectBoard } from '../../navigation/routes/navigationHooks';
import { getGroceryBoardUrl } from '../../navigation/routes/urls';

/**
 * Returns a function that opens the board that a dialog has created, and then calls `onDone`. It does nothing
 * if the user has closed the dialog during the request: the board is then only listed in the sidebar.
 */
export function useOpenNewBoard(onDone: () => void): (board: { readonly id: string }) => void {
  const openBoard = useRouterSelectBoard();
  return useWhileMounted(({ id }) => {
    openBoard(id);
    onDone();
  });
}

/** Like `useOpenNewBoard`, for a grocery list. */
export function useOpenNewGroceryBoard(onDone: () => void): (board: { readonly id: string }) => void {
  const navigate = useNavigate();
  return useWhileMounted(({ id }) => {
    void navigate(getGroceryBoardUrl('', id));
    onDone();
  });
}
