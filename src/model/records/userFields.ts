import type { IsoWeekday } from '../enums/IsoWeekday';
import { field } from './field';

/** What the session's details and the stored record of the user have in common. */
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
  /** IANA name. */
  timezone: field<string | null>(null),
  verifiedPhoneNumber: field<string | null>(null),
  /** How many tasks the user has completed; null until the service counts them. */
  completedCounter: field<number | null>(null),
  firstDayOfWeek: field<IsoWeekday | null>(null),
  /** `myDayResetHourOfDay` is the local time at which My Day starts anew, as "HHmm". */
  myDayConfig: field<Readonly<{ myDayResetHourOfDay?: string; [name: string]: unknown }> | null>(null),
  /** By kind, the ids that are left out of the suggestions. */
  myDaySuggestionFilters: field<Readonly<Record<string, readonly string[]>> | null>(null),
  hasUnreadNotifications: field(false),
  lastUpdateDate: field<number | null>(null),
  dirty: field(0),
  activeTimeTracker: field<unknown>(null),
};
