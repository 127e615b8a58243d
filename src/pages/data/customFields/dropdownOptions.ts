import type { CustomFieldRecord } from '../../../model/records/CustomFieldRecord';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';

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

/** Returns the IDs of the options that are chosen in cards. */
export function getUsedOptionIds(store: SyncStoreSnapshot, customFieldId: string): ReadonlySet<unknown> {
  const values = [...store.customFieldValue.values()].filter(
    (value) => value.customFieldId === customFieldId,
  );
  return new Set(values.map(({ value }) => (value as { dropdownOption?: string } | null)?.dropdownOption));
}
