import { useLocation, useNavigate } from 'react-router';
import { useWhileMounted } from '../../kit/hooks/useWhileMounted';
import { getBoardUrl, getGroceryBoardUrl } from '../../navigation/routes/urls';

/**
 * Returns a function that opens the board that a dialog has created, and then calls `onDone`. It does nothing
 * if the user has closed the dialog during the request: the board is then only listed in the sidebar.
 */
export function useOpenNewBoard(onDone: () => void): (board: { readonly id: string }) => void {
  const navigate = useNavigate();
  const { search } = useLocation();
  return useWhileMounted(({ id }) => {
    // A push would ask whether to discard what the user has entered in the dialog.
    void navigate(getBoardUrl(search, id), { replace: true });
    onDone();
  });
}

/** Like `useOpenNewBoard`, for a grocery list. Its field for new items gets the focus. */
export function useOpenNewGroceryBoard(onDone: () => void): (board: { readonly id: string }) => void {
  const navigate = useNavigate();
  return useWhileMounted(({ id }) => {
    void navigate(getGroceryBoardUrl('', id), { state: { isNewBoard: true } });
    onDone();
  });
}
