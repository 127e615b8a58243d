/**
 * Outcome of an external job; success is 0, so it is falsy.
 */
export enum ExternalJobStatusCode {
  SUCCESS = 0,
  ERROR = 1,
}
