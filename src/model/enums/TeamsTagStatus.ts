/**
 * State of a teams tag: 0 while active, 1 once archived.
 */
export enum TeamsTagStatus {
  ACTIVE = 0,
  ARCHIVED = 1,
}
