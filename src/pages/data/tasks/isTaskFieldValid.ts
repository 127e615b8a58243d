import { isBlankString } from '../../../base/isBlankString';
import { TASK_NOTE_MAX_LENGTH, TASK_TITLE_MAX_LENGTH } from '../../../model/config/limits';

/** Only the title and the note are validated. Every other field is always valid. */
export function isTaskFieldValid(name: string, value: unknown): boolean {
  if (name === 'title')
    return !isBlankString(value as string) && (value as string).length <= TASK_TITLE_MAX_LENGTH;
  if (name === 'note') return (value as string).length <= TASK_NOTE_MAX_LENGTH;
  return true;
}
