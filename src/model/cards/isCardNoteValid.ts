/*
 * Accepts a note up to and including `TASK_NOTE_MAX_LENGTH`; an empty note passes.
 */
import { TASK_NOTE_MAX_LENGTH } from '../config/limits';

export function isCardNoteValid(note: string): boolean {
  return note.length <= TASK_NOTE_MAX_LENGTH;
}
