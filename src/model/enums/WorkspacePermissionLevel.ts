/**
 * Roles in a workspace, which has GUEST where a board has VIEWER.
 */
export enum WorkspacePermissionLevel {
  ADMIN = 'ADMIN',
  MEMBER = 'MEMBER',
  GUEST = 'GUEST',
}
