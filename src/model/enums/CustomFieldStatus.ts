/**
 * State of a custom field, which can be deleted but not archived.
 */
export enum CustomFieldStatus {
  ACTIVE = 0,
  DELETED = 1,
}
