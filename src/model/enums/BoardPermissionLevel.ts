/**
 * Roles on a board, as strings that carry no rank to compare.
 */
export enum BoardPermissionLevel {
  ADMIN = 'ADMIN',
  MEMBER = 'MEMBER',
  VIEWER = 'VIEWER',
}
