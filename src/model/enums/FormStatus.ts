/** Only an ACTIVE form is published. */
export enum FormStatus {
  ACTIVE = 0,
  DRAFT = 1,
  ARCHIVED = 2,
}
