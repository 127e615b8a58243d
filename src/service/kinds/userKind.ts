import { z } from 'zod';
import { defineKind, plain, serviceOwned } from './RecordKind';

/** The user's own account. It is changed by REST requests; a push can only mark the notifications as read. */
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
