/**
 * Scope strings for Google sign-in and data access. EMAIL and PROFILE are short names, the others
 * full URLs, read-only except CALENDAR.
 */
export enum AuthGoogleScope {
  EMAIL = 'email',
  PROFILE = 'profile',
  CALENDAR = 'https://www.googleapis.com/auth/calendar',
  CONTACTS_READONLY = 'https://www.googleapis.com/auth/contacts.readonly',
  CONTACTS_OTHER_READONLY = 'https://www.googleapis.com/auth/contacts.other.readonly',
  DIRECTORY_READONLY = 'https://www.googleapis.com/auth/directory.readonly',
  DRIVE_METADATA = 'https://www.googleapis.com/auth/drive.metadata.readonly',
}
