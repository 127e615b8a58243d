/**
 * State of a grocery card; Checked is 3, not 1 as for checklist items.
 */
export enum GroceryCardStatus {
  Active = 0,
  Archived = 1,
  Deleted = 2,
  Checked = 3,
}
