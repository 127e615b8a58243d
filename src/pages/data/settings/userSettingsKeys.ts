/*
 * Creates one hook per user setting by passing its key to `createUserSettingsKey`. This happens
 * once, when the module loads, so all components that import a hook share the same function. Each
 * export is named `use` plus the key with a capital first letter, but only the string decides
 * which setting is meant. Some settings have no entry here, such as `isoWeekStartDay`, which can
 * be reached through `useUserSettings`.
 */
import { createUserSettingsKey } from './createUserSettingsKey';

export const useSelectedImage = createUserSettingsKey('selectedImage');
export const useSelectedImageDark = createUserSettingsKey('selectedImageDark');
export const useLanguage = createUserSettingsKey('language');
export const useGoogleCalendarDisabledCalendars = createUserSettingsKey('googleCalendarDisabledCalendars');
export const useAddedFirstMyDayEntry = createUserSettingsKey('addedFirstMyDayEntry');
export const useMacStoreRateUsLastInvocationTimestamp = createUserSettingsKey(
  'macStoreRateUsLastInvocationTimestamp',
);
export const useIsStickyMyDayVideoDismissed = createUserSettingsKey('isStickyMyDayVideoDismissed');
export const useIsStickyBoardVideoDismissed = createUserSettingsKey('isStickyBoardVideoDismissed');
export const useIsStickyCardVideoDismissed = createUserSettingsKey('isStickyCardVideoDismissed');
export const useIsStickyCopyInviteLinkDismissed = createUserSettingsKey('isStickyCopyInviteLinkDismissed');
export const useIsStickyConnectWhatsAppTeamsDismissed = createUserSettingsKey(
  'isStickyConnectWhatsAppTeamsDismissed',
);
export const useIsCreateWorkspaceBannerDismissed = createUserSettingsKey('isCreateWorkspaceBannerDismissed');
export const useIsScheduleOnboardingSessionDismissed = createUserSettingsKey(
  'isScheduleOnboardingSessionDismissed',
);
export const useIsOnboardingTourDismissed = createUserSettingsKey('isOnboardingTourDismissed');
export const useHasSeenCustomFieldsTutorial = createUserSettingsKey('hasSeenCustomFieldsTutorial');
export const useAllMyTasksEntityType = createUserSettingsKey('allMyTasksEntityType');
export const useNextSevenDaysEntityType = createUserSettingsKey('nextSevenDaysEntityType');
export const useShowMulticolumnOverdue = createUserSettingsKey('showMulticolumnOverdue');
export const useShowMulticolumnChecked = createUserSettingsKey('showMulticolumnChecked');
export const useMulticolumnLayout = createUserSettingsKey('multicolumnLayout');
export const usePersonalAiFeaturesConsent = createUserSettingsKey('personalAiFeaturesConsent');
/**
 * An update carries only the key that changed, so this one is sent without
 * `defaultViewLastViewed`.
 */
export const useDefaultView = createUserSettingsKey('defaultView');
export const useDefaultViewLastViewed = createUserSettingsKey('defaultViewLastViewed');
export const useCardActivityChatOnly = createUserSettingsKey('cardActivityChatOnly');
/**
 * Stored inside `webConfig`: `useUpdateUserSettings` turns a change to false into `{ webConfig: {
 * showWeekend: false } }`.
 */
export const useShowWeekend = createUserSettingsKey('showWeekend');
/**
 * Holds an array. `useUpdateUserSettings` compares deeply, so passing it a new array with the same
 * tokens sends nothing.
 */
export const useFcmTokens = createUserSettingsKey('fcmTokens');
export const useCollapsedSidebarSections = createUserSettingsKey('collapsedSidebarSections');
export const useIsBoardAutomationsWelcomeScreenDismissed = createUserSettingsKey(
  'isBoardAutomationsWelcomeScreenDismissed',
);
export const useIsFormsWelcomeScreenDismissed = createUserSettingsKey('isFormsWelcomeScreenDismissed');
export const useDismissedSmartCards = createUserSettingsKey('dismissedSmartCards');
export const useSmartTypeTimeDetection = createUserSettingsKey('smartTypeTimeDetection');
/**
 * The settings test expects true for a user whose record was created with `fcmTokens` alone.
 */
export const useVoiceEnabled = createUserSettingsKey('voiceEnabled');
