/**
 * Ways to time a task's alert; NONE is a non-empty string and so truthy.
 */
export enum TaskAlertType {
  NONE = 'NONE',
  OFFSET = 'OFFSET',
  CUSTOM_TIME = 'CUSTOM_TIME',
  CUSTOM_REPEAT = 'CUSTOM_REPEAT',
}
