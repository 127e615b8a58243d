/**
 * Task priorities as strings, which sort alphabetically and not by urgency.
 */
export enum TaskPriority {
  DUMMY = 'Dummy',
  LOW = 'Low',
  NORMAL = 'Normal',
  HIGH = 'High',
}
