import { isBlankString } from '../../../base/isBlankString';
import {
  BOARD_NAME_MAX_LENGTH,
  CARD_CHECKLIST_ITEM_TITLE_MAX_LENGTH,
  CATEGORY_NAME_MAX_LENGTH,
  CUSTOM_VIEW_NAME_MAX_LENGTH,
  SECTION_NAME_MAX_LENGTH,
  TAG_NAME_MAX_LENGTH,
} from '../../../model/config/limits';

function isTrimmedName(name: string, maxLength: number): boolean {
  return name !== '' && name === name.trim() && name.length <= maxLength;
}

/** Allows leading and trailing spaces, because the user may still be typing. */
function isName(name: string, maxLength: number): boolean {
  return !isBlankString(name) && name.length <= maxLength;
}

export function isCategoryNameValid(name: string): boolean {
  return isTrimmedName(name, CATEGORY_NAME_MAX_LENGTH);
}

export function isSectionNameValid(name: string): boolean {
  return isTrimmedName(name, SECTION_NAME_MAX_LENGTH);
}

/** Also applies to grocery boards. */
export function isBoardNameValid(name: string): boolean {
  return isName(name, BOARD_NAME_MAX_LENGTH);
}

export function isTagNameValid(name: string): boolean {
  return isName(name, TAG_NAME_MAX_LENGTH);
}

export function isCustomViewNameValid(name: string): boolean {
  return isName(name, CUSTOM_VIEW_NAME_MAX_LENGTH);
}

export function isChecklistNameValid(name: string): boolean {
  return isName(name, CARD_CHECKLIST_ITEM_TITLE_MAX_LENGTH);
}

export function isChecklistItemNameValid(name: string): boolean {
  return isName(name, CARD_CHECKLIST_ITEM_TITLE_MAX_LENGTH);
}

/** Throws if the name is invalid. `caller` is the function name to put in the error message. */
export function assertNameValid(caller: string, name: string, isValid: (name: string) => boolean): void {
  if (isValid(name)) return;
  const [first = '', last = ''] = [name.at(0), name.at(-1)];
  throw new Error(
    `${caller}(): "name" is invalid. Given name of length of ${name.length} & Starts with "${first}" and end with "${last}"`,
  );
}
