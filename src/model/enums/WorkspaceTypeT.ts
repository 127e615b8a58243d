/**
 * Whether a workspace is for work or family, as upper-case strings.
 */
export enum WorkspaceTypeT {
  Work = 'WORK',
  Family = 'FAMILY',
}
