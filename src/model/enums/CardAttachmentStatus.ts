/**
 * State of a card's attachment; deleted is 1 here, but 2 in CardStatus.
 */
export enum CardAttachmentStatus {
  ACTIVE = 0,
  DELETED = 1,
}
