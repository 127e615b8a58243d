import { isBlankString } from '../../base/isBlankString';
import { CARD_TITLE_MAX_LENGTH } from '../config/limits';

/** Trailing spaces are allowed because the user may still be typing. */
export function isCardNameValid(name: string): boolean {
  return !isBlankString(name) && name.length <= CARD_TITLE_MAX_LENGTH;
}
