import { z } from 'zod';
import { byService, defineKind, plain } from './RecordKind';

/** The account as its own clients see it. Requests change it; clients only say that they read the notifications. */
export const userKind = defineKind(
  'user',
  {
    creationDate: byService(null),
    email: byService(''),
    name: byService(''),
    googleAvatarUrl: byService(null),
    profilePicture: byService(null),
    idSalt: byService(''),
    onBoardingPending: byService(false),
    timezone: byService(null),
    verifiedPhoneNumber: byService(null),
    whatsapp: byService(null),
    workspaceWhatsapp: byService(null),
    completedCounter: byService(null),
    firstDayOfWeek: byService(null),
    webConfig: byService(null),
    myDayConfig: byService(null),
    myDaySuggestionFilters: byService(null),
    currentUserSpaces: byService([]),
    activeTimeTracker: byService(null),
    hasUnreadNotifications: plain(z.literal(false), false),
  },
  { isMadeByService: true },
);
