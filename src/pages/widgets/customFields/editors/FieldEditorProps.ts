import type { CustomFieldType } from '../../../../model/enums/CustomFieldType';

export interface MoneyValue {
  readonly amount: number;
  /** An ISO 4217 code. */
  readonly currency: string;
}

export interface DurationValue {
  readonly amount: number;
  /** "minutes", "hours", "days" or "weeks". */
  readonly unit: string;
}

export interface LinkValue {
  readonly title: string;
  readonly url: string;
}

export interface LocationValue {
  readonly name: string;
  /** Only set if the place was chosen from the suggestions. */
  readonly placeId?: string;
}

/** The values that the editors show and commit. They differ from the stored ones; see `fieldValues.ts`. */
export interface EditorValues {
  [CustomFieldType.Text]: string;
  [CustomFieldType.Number]: number;
  /** A local day, such as "2026-05-01". */
  [CustomFieldType.Date]: string;
  /** The ID of an option. */
  [CustomFieldType.Dropdown]: string;
  [CustomFieldType.Location]: LocationValue;
  /** In E.164 format. */
  [CustomFieldType.Phone]: string;
  [CustomFieldType.Email]: string;
  [CustomFieldType.Currency]: MoneyValue;
  [CustomFieldType.Duration]: DurationValue;
  [CustomFieldType.Link]: LinkValue;
  /** A multiple of 5, up to 100. */
  [CustomFieldType.Progress]: number;
  /** 1 to 5. */
  [CustomFieldType.Rating]: number;
}

export type EditorValue = EditorValues[CustomFieldType];

export interface DropdownItem {
  readonly label: string;
  readonly value: string;
  /** Empty if the option has no colour. */
  readonly color?: string | undefined;
}

/** "pill" stands alone, as in the card pane. "tableRow" fills a cell of the table view. */
export type FieldEditorVariant = 'pill' | 'tableRow';

export interface FieldEditorProps<Value> {
  /** The field's name. */
  label: string;
  value: Value | null;
  /** When the service stored the value. */
  updateTime?: number | undefined;
  disabled?: boolean | undefined;
  /** `outdatedTime` is set as for `useDeferUpdate`. */
  onChange: (value: Value | null, outdatedTime?: number) => void;
  variant?: FieldEditorVariant | undefined;
  /** Shows the field's name in front of the value. An empty pill always shows it. */
  hasVisibleLabel?: boolean | undefined;
  /** Identifies the card's value. Text that can't be saved is kept under this key. */
  draftKey?: string | undefined;
  /** Returns the currency to begin with if there is no value yet. */
  getCurrency?: (() => string | undefined) | undefined;
  /** The options of a dropdown field. */
  items?: readonly DropdownItem[] | undefined;
}
