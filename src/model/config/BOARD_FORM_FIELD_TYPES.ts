/**
 * Lists the board form field types once; the union type follows from it.
 */
export const BOARD_FORM_FIELD_TYPES = [
  'dueDate',
  'startDate',
  'note',
  'tags',
  'files',
  'customField',
  'name',
] as const;

export type BoardFormFieldType = (typeof BOARD_FORM_FIELD_TYPES)[number];
