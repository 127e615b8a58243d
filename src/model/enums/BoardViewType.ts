/**
 * Numbers the layouts of a board, with Kanban as 0.
 */
export enum BoardViewType {
  Kanban = 0,
  Table = 1,
  Calendar = 2,
  Timeline = 3,
}
