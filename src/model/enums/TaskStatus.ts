/** A ticked task stays listed as CHECKED until the completed tasks are cleared, which makes it DONE. */
export enum TaskStatus {
  DELETED = 'DELETED',
  UNCHECKED = 'UNCHECKED',
  CHECKED = 'CHECKED',
  DONE = 'DONE',
}
