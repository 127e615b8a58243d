/** Names the board that the main stage shows. */
export const BOARD_QUERY_PARAM = 'boardId';
