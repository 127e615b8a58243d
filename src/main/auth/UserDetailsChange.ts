import { z } from 'zod';

const settings = z.record(z.string(), z.unknown());

/** The user's details that a page may change. */
export const UserDetailsChange = z.object({
  name: z.string().optional(),
  profilePicture: z.string().nullish(),
  completedCounter: z.number().optional(),
  firstDayOfWeek: z.number().nullish(),
  webConfig: settings.optional(),
  myDayConfig: settings.optional(),
  myDaySuggestionFilters: settings.optional(),
});
