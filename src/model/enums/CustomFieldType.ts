/**
 * Kinds of custom field, as strings that differ from the member names only in case.
 */
export enum CustomFieldType {
  Dropdown = 'DROPDOWN',
  Number = 'NUMBER',
  Progress = 'PROGRESS',
  Currency = 'CURRENCY',
  Rating = 'RATING',
  Link = 'LINK',
  Location = 'LOCATION',
  Phone = 'PHONE',
  Text = 'TEXT',
  Date = 'DATE',
  Email = 'EMAIL',
  Duration = 'DURATION',
}
