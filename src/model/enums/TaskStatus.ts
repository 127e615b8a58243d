/** A checked task stays in its list as CHECKED. It becomes DONE when the user clears the completed tasks. */
export enum TaskStatus {
  DELETED = 'DELETED',
  UNCHECKED = 'UNCHECKED',
  CHECKED = 'CHECKED',
  DONE = 'DONE',
}
