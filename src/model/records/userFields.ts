import type { IsoWeekday } from '../enums/IsoWeekday';
import { field } from './field';

/** The fields that `UserDetailsRecord` and `UserDetailsSyncRecord` share. */
export const userFields = {
  id: field(''),
  creationDate: field<number | null>(null),
  email: field(''),
  /** Shown while there is no `profilePicture`. */
  googleAvatarUrl: field<string | null>(null),
  idSalt: field<string | null>(''),
  name: field(''),
  profilePicture: field<string | null>(null),
  onBoardingPending: field(false),
  /** An IANA time zone name. */
  timezone: field<string | null>(null),
  verifiedPhoneNumber: field<string | null>(null),
  /** The number of tasks the user has completed, or null until the service starts counting. */
  completedCounter: field<number | null>(null),
  firstDayOfWeek: field<IsoWeekday | null>(null),
  /** `myDayResetHourOfDay` is the local time at which My Day resets, as "HHmm". */
  myDayConfig: field<Readonly<{ myDayResetHourOfDay?: string; [name: string]: unknown }> | null>(null),
  /** The IDs to exclude from My Day suggestions, keyed by kind. */
  myDaySuggestionFilters: field<Readonly<Record<string, readonly string[]>> | null>(null),
  hasUnreadNotifications: field(false),
  lastUpdateDate: field<number | null>(null),
  dirty: field(0),
  activeTimeTracker: field<unknown>(null),
};
