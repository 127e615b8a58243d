import { z } from 'zod';
import type { StoredRecord } from '../storage/RecordChanges';

const DropdownProperties = z.object({
  dropdownOptions: z.array(z.object({ id: z.string(), name: z.string() })),
});

/** Returns the options of a custom field, which only a dropdown has. */
export function readDropdownOptions(
  field: StoredRecord | null,
): z.output<typeof DropdownProperties>['dropdownOptions'] {
  return DropdownProperties.safeParse(field?.data.properties).data?.dropdownOptions ?? [];
}
