import { Navigate, useLocation } from 'react-router';
import { getBoardUrl } from '../../navigation/routes/urls';
import { BOARD_QUERY_PARAM } from './BOARD_QUERY_PARAM';

/** Opens the board that was chosen in the side panel. */
export function MainStageRoute() {
  const boardId = new URLSearchParams(useLocation().search).get(BOARD_QUERY_PARAM);
  return <Navigate replace to={boardId ? getBoardUrl('', boardId) : '/'} />;
}
