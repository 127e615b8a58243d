/**
 * Column layout of the task groups; storageKeys.ts makes SINGLE_COLUMN the default.
 */
export enum TaskGroupsView {
  SINGLE_COLUMN = 0,
  MULTI_COLUMN = 1,
}
