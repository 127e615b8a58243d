/**
 * State of a checklist item; a deleted one doesn't show whether it was checked.
 */
export enum CardCheckListItemStatus {
  ACTIVE = 0,
  CHECKED = 1,
  DELETED = 2,
}
