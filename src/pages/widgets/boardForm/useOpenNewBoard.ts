import { useWhileMounted } from '../../kit/hooks/useWhileMounted';
import { useRouterSelectBoard } from '../../navigation/routes/navigationHooks';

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
