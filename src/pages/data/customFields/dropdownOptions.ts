import type { CustomFieldRecord } from '../../../model/records/CustomFieldRecord';

export interface DropdownOption {
  readonly id: string;
  readonly name: string;
  /** Empty if the option has no colour. */
  readonly color?: string;
}

/** Returns the options of a dropdown field in the order in which they are shown. */
export function getDropdownOptions({ properties }: CustomFieldRecord): readonly DropdownOption[] {
  return (properties?.dropdownOptions as readonly DropdownOption[] | null | undefined) ?? [];
}
