import { z } from 'zod';
import { defineKind, plain, serviceOwned } from './RecordKind';

/** The account as its own clients see it. Requests change it; clients only say that they read the notifications. */
export const userKind = defineKind(
  'user',
  {
    creationDate: serviceOwned(null),
    email: serviceOwned(''),
    name: serviceOwned(''),
    googleAvatarUrl: serviceOwned(null),
    profilePicture: serviceOwned(null),
    idSalt: serviceOwned(''),
    onBoardingPending: serviceOwned(false),
    timezone: serviceOwned(null),
    verifiedPhoneNumber: serviceOwned(null),
    whatsapp: serviceOwned(null),
    workspaceWhatsapp: serviceOwned(null),
    completedCounter: serviceOwned(null),
    firstDayOfWeek: serviceOwned(null),
    webConfig: serviceOwned(null),
    myDayConfig: serviceOwned(null),
    myDaySuggestionFilters: serviceOwned(null),
    currentUserSpaces: serviceOwned([]),
    activeTimeTracker: serviceOwned(null),
    hasUnreadNotifications: plain(z.literal(false), false),
  },
  { isCreatedByService: true },
);
