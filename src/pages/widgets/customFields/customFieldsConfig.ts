/*
 * Builds a table that says, for each type of custom field, which component edits it, where it
 * stands on a card and how a sample of it looks. The entries state what differs between the types,
 * and configure adds the icon, the column width and the props for a read-only sample. The table is
 * typed over the whole of CustomFieldType, so a new type doesn't compile until it has an entry.
 * The comparison of fields at the end reads its order from the same table.
 */
import type { ComponentType } from 'react';
import { TABLE_VIEW_CONFIG } from '../../../model/config/TABLE_VIEW_CONFIG';
import { CustomFieldType } from '../../../model/enums/CustomFieldType';
import type { CustomFieldRecord } from '../../../model/records/CustomFieldRecord';
import { DatepickerField } from './editors/DatepickerField';
import { DropdownField } from './editors/DropdownField';
import { DurationField } from './editors/DurationField';
import { EmailField } from './editors/EmailField';
import type { EditorValues, FieldEditorProps } from './editors/FieldEditorProps';
import { LinkField } from './editors/LinkField';
import { LocationField } from './editors/LocationField';
import { MoneyField } from './editors/MoneyField';
import { NumberField } from './editors/NumberField';
import { PhoneNumberField } from './editors/PhoneNumberField';
import { ProgressField } from './editors/ProgressField';
import { RatingField } from './editors/RatingField';
import { SimpleTextField } from './editors/SimpleTextField';
import { FIELD_TYPE_ICONS, type FieldTypeIcon } from './fieldTypeIcons';

/**
 * What an entry has to state itself. Value ties the component to its sample, so both must agree on
 * the kind of value they handle.
 */
interface FieldTypeOptions<Value> {
  component: ComponentType<FieldEditorProps<Value>>;
  /** Whether users can add fields of the type. Existing fields are always shown. */
  enabled: boolean;
  /** The place of the type's fields on a card. */
  orderId: number;
  /**
   * Only these three props vary between samples. The others are the same for all types and come
   * from configure.
   */
  sample: Pick<FieldEditorProps<Value>, 'value' | 'label' | 'items'>;
}

/**
 * What users of the table get: the sample is replaced by complete props. The type parameter links
 * the id to the value of its editor, and its default covers code that handles fields of any type.
 */
export interface FieldTypeConfig<Type extends CustomFieldType = CustomFieldType>
  extends Omit<FieldTypeOptions<EditorValues[Type]>, 'sample'> {
  id: Type;
  iconComponent: FieldTypeIcon;
  /** The width in pixels of a new column in the table view, and the least that it can be resized to. */
  minWidth: number;
  /** Shows a sample value when passed to `component`. */
  componentProps: FieldEditorProps<EditorValues[Type]>;
}

/**
 * Type is inferred from the id, and the options are then checked against the editor values of that
 * type. The id given here must match the key of the entry, which the type of the table enforces.
 */
function configure<Type extends CustomFieldType>(
  id: Type,
  { sample, ...options }: FieldTypeOptions<EditorValues[Type]>,
): FieldTypeConfig<Type> {
  // The sample was taken out of the options beforehand, so it reaches the result only as part of
  // componentProps. There it is disabled and its onChange does nothing, because a sample isn't
  // meant to be edited.
  return {
    ...options,
    id,
    iconComponent: FIELD_TYPE_ICONS[id],
    minWidth: TABLE_VIEW_CONFIG.customFieldMinWidth[id],
    componentProps: { ...sample, disabled: true, onChange: () => {} },
  };
}

/** Describes each type of custom field, in the order in which the types are offered. */
const display: { readonly [Type in CustomFieldType]: FieldTypeConfig<Type> } = {
  [CustomFieldType.Text]: configure(CustomFieldType.Text, {
    component: SimpleTextField,
    enabled: true,
    orderId: 2,
    sample: { label: 'text', value: 'Short text' },
  }),
  [CustomFieldType.Number]: configure(CustomFieldType.Number, {
    component: NumberField,
    enabled: true,
    orderId: 4,
    sample: { label: 'number', value: 200 },
  }),
  [CustomFieldType.Date]: configure(CustomFieldType.Date, {
    component: DatepickerField,
    enabled: true,
    orderId: 5,
    sample: { label: 'date', value: '2024-07-04' },
  }),
  [CustomFieldType.Dropdown]: configure(CustomFieldType.Dropdown, {
    component: DropdownField,
    enabled: true,
    orderId: 1,
    sample: { label: 'dropdown', value: 'dropdown', items: [{ label: 'Dropdown', value: 'dropdown' }] },
  }),
  [CustomFieldType.Location]: configure(CustomFieldType.Location, {
    component: LocationField,
    enabled: true,
    orderId: 9,
    sample: { label: 'location', value: { name: 'New York', placeId: '' } },
  }),
  [CustomFieldType.Phone]: configure(CustomFieldType.Phone, {
    component: PhoneNumberField,
    enabled: true,
    orderId: 6,
    sample: { label: 'phoneNumber', value: '+12025550123' },
  }),
  [CustomFieldType.Email]: configure(CustomFieldType.Email, {
    component: EmailField,
    enabled: true,
    orderId: 7,
    sample: { label: 'email', value: 'ana@example.com' },
  }),
  [CustomFieldType.Currency]: configure(CustomFieldType.Currency, {
    component: MoneyField,
    enabled: true,
    orderId: 3,
    sample: { label: 'money', value: { amount: 200, currency: 'USD' } },
  }),
  [CustomFieldType.Duration]: configure(CustomFieldType.Duration, {
    component: DurationField,
    enabled: false,
    orderId: 12,
    sample: { label: 'duration', value: { amount: 3.5, unit: 'hours' } },
  }),
  [CustomFieldType.Link]: configure(CustomFieldType.Link, {
    component: LinkField,
    enabled: true,
    orderId: 8,
    sample: { label: 'link', value: { title: 'Design System', url: 'https://example.com/design' } },
  }),
  [CustomFieldType.Progress]: configure(CustomFieldType.Progress, {
    component: ProgressField,
    enabled: true,
    orderId: 10,
    sample: { label: 'progress', value: 30 },
  }),
  [CustomFieldType.Rating]: configure(CustomFieldType.Rating, {
    component: RatingField,
    enabled: true,
    orderId: 11,
    sample: { label: 'rating', value: 4 },
  }),
};

/**
 * The order of the entries and orderId are separate things: Text comes first in the table, while
 * Dropdown has the lowest orderId and so comes first on a card.
 */
export const customFieldsConfig = { display } as const;

/** Sorts fields as a card lists them: by type, and then from old to new. */
export function compareCardFields(a: CustomFieldRecord, b: CustomFieldRecord): number {
  // A dropdown before a text field gives 1 - 2 = -1. Two fields of one type give 0, so the
  // creation date decides. A type without an entry counts as Infinity and goes behind the known
  // ones. If both lack an entry, Infinity - Infinity is NaN, which is falsy, and the date decides
  // again.
  return (
    (display[a.type]?.orderId ?? Infinity) - (display[b.type]?.orderId ?? Infinity) ||
    a.creationDate - b.creationDate
  );
}
