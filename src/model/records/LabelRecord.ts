import { defineRecord } from './defineRecord';
import { field } from './field';
import { NOT_INITIALIZED_ID } from './NOT_INITIALIZED_ID';

export const DEFAULT_LABEL_COLOR = '#0da5f3';

export function isValidHexColorString(value: string | null | undefined): boolean {
  return value != null && /^#(?:[\da-f]{3}){1,2}$/i.test(value);
}

/** A label for tasks. */
export class LabelRecord extends defineRecord(
  'LabelRecord',
  {
    id: field(NOT_INITIALIZED_ID),
    color: field<string | null>(DEFAULT_LABEL_COLOR),
    dirty: field(0),
    isDeleted: field(false),
    /** Predefined labels come from the service and cannot be edited. */
    isPredefined: field(false),
    lastUpdateDate: field<number | undefined>(undefined),
    name: field(''),
  },
  {
    check({ color }) {
      if (color !== null && !isValidHexColorString(color)) {
        throw new Error(`LabelRecord: "${color}" isn't a valid Hex color`);
      }
    },
  },
) {}
