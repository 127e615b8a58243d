export enum EditModalStatus {
  CLOSED = 0,
  /** Shows only the form for a new label. */
  CREATE = 1,
  /** Starts on the list of labels. */
  EDIT = 2,
}
