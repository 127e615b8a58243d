import { ACCOUNT_FILE_SIZE_LIMIT, TEAMS_FILE_SIZE_LIMIT } from '../config/limits';

/** Checks the limit for task attachments. */
export function isFileTooBig({ size }: { readonly size: number }): boolean {
  return size > ACCOUNT_FILE_SIZE_LIMIT;
}

/** Checks the limit for card attachments. */
export function isFileTooBigTeams({ size }: { readonly size: number }): boolean {
  return size > TEAMS_FILE_SIZE_LIMIT;
}
