import { addPasswordResetRoutes } from './accounts/passwordResetRoutes';
import { addPhoneRoutes } from './accounts/phoneRoutes';
import { addProfileRoutes } from './accounts/profileRoutes';
import { addSessionRoutes } from './accounts/sessionRoutes';
import { addAiRoutes } from './ai/aiRoutes';
import { addAutomationRoutes } from './automations/automationRoutes';
import { addAutomationRules } from './automations/automationRules';
import { addBoardRoutes } from './boards/boardRoutes';
import { addCustomFieldRoutes } from './boards/customFieldRoutes';
import { addGroceryRoutes } from './boards/groceryRoutes';
import { addInviteLinkRoutes } from './boards/inviteLinkRoutes';
import { addMemberRules } from './boards/memberRules';
import { addPublicBoardRoutes } from './boards/publicBoardRoutes';
import { addSpaceRoutes } from './boards/spaceRoutes';
import { addCalendarAccountRoutes } from './calendars/accounts/calendarAccountRoutes';
import { addAppleCalendarRoutes } from './calendars/caldav/appleCalendarRoutes';
import { addGoogleCalendarRoutes } from './calendars/google/googleCalendarRoutes';
import { addMeetingRoutes } from './calendars/meetingRoutes';
import { addMicrosoftCalendarRoutes } from './calendars/microsoft/microsoftCalendarRoutes';
import { addArchiveRoutes } from './cards/archiveRoutes';
import { addCardDateRules } from './cards/cardDateRules';
import { addCardRoutes } from './cards/cardRoutes';
import { addCompletedReminders } from './cards/completedReminders';
import { addRecurrenceRules } from './cards/recurrenceRules';
import { addReminderSettingRoutes } from './cards/reminderSettingRoutes';
import { addSectionRules } from './cards/sectionRules';
import { addTagRules } from './cards/tagRules';
import { addContentRoutes } from './content/contentRoutes';
import { addWebRoutes } from './content/webRoutes';
import { addDateRoutes } from './dates/dateRoutes';
import { addFileRoutes } from './files/fileRoutes';
import { addFormRoutes } from './forms/formRoutes';
import { addIntegrationRoutes } from './integrations/integrationRoutes';
import { addSupportChatRoutes } from './integrations/supportChatRoutes';
import { addSuggestionRoutes } from './myday/suggestionRoutes';
import { addFileStoreRoutes } from './outside/fileStores/fileStoreRoutes';
import { addMicrosoftSignInRoutes } from './outside/microsoftSignInRoutes';
import { addPhotoRoutes } from './outside/photoRoutes';
import { addSiteRoutes } from './outside/siteRoutes';
import { addUpdateFeedRoutes } from './outside/updateFeedRoutes';
import { addPushRoutes } from './push/pushRoutes';
import { addReportRoutes } from './reports/reportRoutes';
import type { Service } from './Service';
import { addSyncRoutes } from './sync/syncRoutes';
import { addCompletedRoutes } from './tasks/completedRoutes';
import { addTaskRules } from './tasks/taskRules';
import { addTemplateRoutes } from './templates/templateRoutes';
import { addTimeRoutes } from './time/timeRoutes';
import { addActivityRules } from './updates/activityRules';
import { addFeedRoutes } from './updates/feedRoutes';
import { addNotificationRoutes } from './updates/notificationRoutes';

/** Each module registers routes or change rules. Rules for the same record kind run in this order. */
export const SERVICE_MODULES: readonly ((service: Service) => void)[] = [
  addSyncRoutes,
  // These four have pages under /web, where `addWebRoutes` responds to every other path.
  addPasswordResetRoutes,
  addInviteLinkRoutes,
  addPublicBoardRoutes,
  addIntegrationRoutes,
  addWebRoutes,
  addContentRoutes,
  addDateRoutes,
  addUpdateFeedRoutes,
  addPhotoRoutes,
  addMicrosoftSignInRoutes,
  addFileStoreRoutes,
  addSiteRoutes,
  addSessionRoutes,
  addProfileRoutes,
  addPhoneRoutes,
  addTaskRules,
  addCompletedRoutes,
  addMemberRules,
  addSpaceRoutes,
  addBoardRoutes,
  addTemplateRoutes,
  addCustomFieldRoutes,
  addGroceryRoutes,
  addSectionRules,
  addTagRules,
  addCardRoutes,
  // Before the series and the default reminders, which need what a card had before it was completed.
  addCompletedReminders,
  addRecurrenceRules,
  // After the triggers of a series, which need the due date.
  addCardDateRules,
  addReminderSettingRoutes,
  addArchiveRoutes,
  addAutomationRoutes,
  // Before the automations, whose changes are described when the rules run again for them.
  addActivityRules,
  addAutomationRules,
  addFeedRoutes,
  addNotificationRoutes,
  addPushRoutes,
  addFileRoutes,
  addFormRoutes,
  addTimeRoutes,
  addReportRoutes,
  addSuggestionRoutes,
  addSupportChatRoutes,
  addAiRoutes,
  addCalendarAccountRoutes,
  addAppleCalendarRoutes,
  addMeetingRoutes,
  addGoogleCalendarRoutes,
  addMicrosoftCalendarRoutes,
];
