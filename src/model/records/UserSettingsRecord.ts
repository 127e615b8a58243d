import type { UserSettingsRecordDateFormat } from '../enums/UserSettingsRecordDateFormat';
import { UserSettingsRecordSelectedImage } from '../enums/UserSettingsRecordSelectedImage';
import type { UserSettingsRecordTimeFormat } from '../enums/UserSettingsRecordTimeFormat';
import { UserSettingsTheme } from '../enums/UserSettingsTheme';
import { defineRecord, immerable } from './defineRecord';
import { field } from './field';

export const DEFAULT_USER_SETTINGS_SELECTED_IMAGE = UserSettingsRecordSelectedImage.IMAGE_37;
export const DEFAULT_USER_SETTINGS_THEME = UserSettingsTheme.AUTO;
export const DEFAULT_ADDED_FIRST_MY_DAY_ENTRY = false;
export const DEFAULT_IS_STICKY_VIDEO_DISMISSED = false;
export const DEFAULT_MAC_STORE_LAST_INVOCATION_TIMESTAMP = 0;
export const DEFAULT_MULTICOLUMN_ENTITY_TYPE = 'task';

/** Whether a multi-column view lists the user's tasks or cards from boards. */
export type MulticolumnEntityType = 'task' | 'card';

/** The views that the application can start with. */
export type DefaultView = 'myday' | 'allmytasks' | 'next7days' | 'mycalendar';

/** The user's settings. The service stores them as one object and merges changes into it key by key. */
export class UserSettingsRecord extends defineRecord('UserSettingsRecord', {
  /** Null until the user chooses a format. The same applies to `timeFormat`. */
  dateFormat: field<UserSettingsRecordDateFormat | null>(null),
  /** The ID of a built-in picture, or a serialised photo. */
  selectedImage: field<string>(DEFAULT_USER_SETTINGS_SELECTED_IMAGE),
  selectedImageDark: field<string>(DEFAULT_USER_SETTINGS_SELECTED_IMAGE),
  theme: field(DEFAULT_USER_SETTINGS_THEME),
  language: field('en'),
  timeFormat: field<UserSettingsRecordTimeFormat | null>(null),
  googleCalendarDisabledCalendars: field(''),
  addedFirstMyDayEntry: field(DEFAULT_ADDED_FIRST_MY_DAY_ENTRY),
  /** 0 when the user was never asked to rate the application. */
  macStoreRateUsLastInvocationTimestamp: field(DEFAULT_MAC_STORE_LAST_INVOCATION_TIMESTAMP),
  isStickyMyDayVideoDismissed: field(DEFAULT_IS_STICKY_VIDEO_DISMISSED),
  isStickyBoardVideoDismissed: field(DEFAULT_IS_STICKY_VIDEO_DISMISSED),
  isStickyCardVideoDismissed: field(DEFAULT_IS_STICKY_VIDEO_DISMISSED),
  isStickyCopyInviteLinkDismissed: field(false),
  isStickyConnectWhatsAppTeamsDismissed: field(false),
  isCreateWorkspaceBannerDismissed: field(false),
  isScheduleOnboardingSessionDismissed: field(false),
  isOnboardingTourDismissed: field(false),
  hasSeenCustomFieldsTutorial: field(false),
  allMyTasksEntityType: field<MulticolumnEntityType>(DEFAULT_MULTICOLUMN_ENTITY_TYPE),
  nextSevenDaysEntityType: field<MulticolumnEntityType>(DEFAULT_MULTICOLUMN_ENTITY_TYPE),
  showMulticolumnOverdue: field(true),
  showMulticolumnChecked: field(true),
  multicolumnLayout: field<'default' | 'compact'>('default'),
  personalAiFeaturesConsent: field(false),
  defaultView: field<DefaultView | 'lastviewed'>('lastviewed'),
  defaultViewLastViewed: field<DefaultView>('myday'),
  cardActivityChatOnly: field(true),
  /** Applies to board calendars. The user's own calendar has a separate setting. */
  showWeekend: field(true),
  /** The push tokens of the user's installations, newest last. */
  fcmTokens: field<readonly string[]>([]),
  collapsedSidebarSections: field<Readonly<Record<string, boolean>>>({}),
  isBoardAutomationsWelcomeScreenDismissed: field(false),
  isFormsWelcomeScreenDismissed: field(false),
  dismissedSmartCards: field<readonly string[]>([]),
  smartTypeTimeDetection: field(true),
  voiceEnabled: field(true),
}) {
  /**
   * Immer must not draft settings. They are compared shallowly, and a drafted array never equals another one.
   */
  get [immerable](): boolean {
    return false;
  }
}
