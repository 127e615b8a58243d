/**
 * State of a card, in which 1 means archived and 2 deleted.
 */
export enum CardStatus {
  ACTIVE = 0,
  ARCHIVED = 1,
  DELETED = 2,
}
