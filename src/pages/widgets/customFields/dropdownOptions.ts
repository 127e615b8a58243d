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

/**
 * Merges the options that a user has edited into the stored ones, which another member may have changed since the
 * user opened them. Options that either of the two deleted are gone, and the user's order and edits win.
 */
export function mergeDropdownOptions(
  opened: readonly DropdownOption[],
  edited: readonly DropdownOption[],
  stored: readonly DropdownOption[],
): DropdownOption[] {
  const openedById = new Map(opened.map((option) => [option.id, option]));
  const storedById = new Map(stored.map((option) => [option.id, option]));
  const kept = edited.flatMap((option) => {
    const before = openedById.get(option.id);
    if (!before) return [option];
    const now = storedById.get(option.id);
    if (!now) return [];
    return [
      {
        ...now,
        ...(option.name !== before.name && { name: option.name }),
        ...(option.color !== before.color && { color: option.color }),
      },
    ];
  });
  return [...kept, ...stored.filter(({ id }) => !openedById.has(id))];
}
