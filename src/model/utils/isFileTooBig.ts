import { ACCOUNT_FILE_SIZE_LIMIT, TEAMS_FILE_SIZE_LIMIT } from '../config/limits';

/** For a task. */
export function isFileTooBig({ size }: { readonly size: number }): boolean {
  return size > ACCOUNT_FILE_SIZE_LIMIT;
}

/** For a card. */
export function isFileTooBigTeams({ size }: { readonly size: number }): boolean {
  return size > TEAMS_FILE_SIZE_LIMIT;
}
