/*
 * Defines the columns of a board's table view, their default layout and the limits on each column.
 * A column is either fixed and known by its `name`, or a custom field known by its
 * `customFieldId`. Fixed columns have their rules looked up by name, while custom fields have a
 * minimum width that depends on the field's type.
 */
import { CustomFieldType } from '../enums/CustomFieldType';

export type TableViewFixedColumnName =
  'title' | 'assignees' | 'startDate' | 'dueDate' | 'duration' | 'tags' | 'attachments';

/** `width` is in pixels. */
export type TableViewColumn = { readonly visible: boolean; readonly width: number } & (
  | { readonly name: TableViewFixedColumnName }
  | { readonly customFieldId: string }
);

/** The columns of a board's table view, from left to right. */
export interface TableViewSettings {
  readonly columns: readonly TableViewColumn[];
}

/**
 * The array order is the initial column order. It holds fixed columns only, since custom fields
 * have IDs that are not known here.
 */
export const DEFAULT_TABLE_VIEW_SETTINGS: TableViewSettings = {
  columns: [
    { name: 'title', visible: true, width: 344 },
    { name: 'assignees', visible: true, width: 100 },
    { name: 'startDate', visible: true, width: 100 },
    { name: 'dueDate', visible: true, width: 100 },
    { name: 'duration', visible: true, width: 100 },
    { name: 'tags', visible: true, width: 120 },
    { name: 'attachments', visible: true, width: 100 },
  ],
};

interface TableViewColumnProperties {
  readonly sortable: boolean;
  readonly hideable: boolean;
  readonly minWidth: number;
}

/**
 * The `Record` type makes the compiler demand an entry for each fixed column name, so lookups by
 * name need no fallback. The title can be neither sorted nor hidden.
 */
const columnProperties: Readonly<Record<TableViewFixedColumnName, TableViewColumnProperties>> = {
  title: { sortable: false, hideable: false, minWidth: 344 },
  assignees: { sortable: true, hideable: true, minWidth: 100 },
  attachments: { sortable: true, hideable: true, minWidth: 120 },
  startDate: { sortable: true, hideable: true, minWidth: 80 },
  dueDate: { sortable: true, hideable: true, minWidth: 80 },
  duration: { sortable: true, hideable: true, minWidth: 80 },
  tags: { sortable: true, hideable: true, minWidth: 66 },
};

/**
 * A new `CustomFieldType` member does not compile until it has a width here.
 */
const customFieldMinWidth: Readonly<Record<CustomFieldType, number>> = {
  [CustomFieldType.Text]: 100,
  [CustomFieldType.Number]: 80,
  [CustomFieldType.Date]: 100,
  [CustomFieldType.Dropdown]: 100,
  [CustomFieldType.Location]: 150,
  [CustomFieldType.Phone]: 133,
  [CustomFieldType.Email]: 100,
  [CustomFieldType.Currency]: 100,
  [CustomFieldType.Duration]: 80,
  [CustomFieldType.Link]: 100,
  [CustomFieldType.Progress]: 150,
  [CustomFieldType.Rating]: 150,
};

/**
 * `minTitleWidth` equals the title's default width and its `minWidth`, so the default settings
 * pass that check. Keep the three in step: raising only `minTitleWidth` would make the defaults
 * invalid.
 */
export const TABLE_VIEW_CONFIG = {
  columnProperties,
  defaultColumnSettings: DEFAULT_TABLE_VIEW_SETTINGS,
  customFieldMinWidth,
  /** Stored settings are invalid if their first column is narrower than this. */
  minTitleWidth: 344,
} as const;
