/*
 * Describes the settings menu in one table, whose entries are a tab, a row of the main tab, or
 * both. `title` and `Content` make a tab. `row` names the section in which the row appears and
 * either gives an icon or hands the drawing to a `Component`. A tab without a row, such as
 * PROFILE_SIGNOUT, has to be opened from somewhere other than the main tab's rows, and a row
 * without a tab, such as CREATE_SPACE, has to bring its own behaviour. The exports offer the table
 * for lookup by string and a type of the labels that name a tab.
 */
import {
  AlarmClock,
  ArchiveRestore,
  Calendar,
  CalendarClock,
  CircleHelp,
  Info,
  Languages,
  Lightbulb,
  Link2,
  List,
  ListChecks,
  PanelLeft,
  User,
} from 'lucide-react';
import { MyDayIcon } from '../../widgets/myDay/MyDayIcon';
import { SettingsMenuWorkspaceArchivedBoards } from './archivedBoards/SettingsMenuWorkspaceArchivedBoards';
import { SettingsMenuBackgroundRow } from './background/SettingsMenuBackgroundsThumbnails';
import {
  SettingsMenuBackgroundSearch,
  SettingsMenuBackgroundTab,
} from './background/SettingsMenuBackgroundTab';
import { SettingsMenuDoneTasks } from './doneTasks/SettingsMenuDoneTasks';
import { SettingsMenuImportRow } from './import/SettingsMenuImportRow';
import { PhoneVerificationTab, WhatsAppTab } from './integrations/phoneTabs';
import { SettingsMenuExternalSuggestionsTab } from './integrations/SettingsMenuExternalSuggestionsTab';
import { SettingsMenuImportTab } from './integrations/SettingsMenuImportTab';
import { SettingsMenuIntegrationsTab } from './integrations/SettingsMenuIntegrationsTab';
import { SettingsMenuMondayTab } from './integrations/SettingsMenuMondayTab';
import { SettingsMenuZapierTab } from './integrations/SettingsMenuZapierTab';
import { SettingsMenuZoomTab } from './integrations/SettingsMenuZoomTab';
import type { SettingsMenuEntry, SettingsMenuTab } from './SettingsMenuEntry';
import { SettingsMenuNotificationsRow } from './SettingsMenuNotificationsRow';
import { SettingsMenuShortcutsRow } from './SettingsMenuShortcutsRow';
import { SettingsMenuVoiceRow } from './SettingsMenuVoiceRow';
import { SettingsMenuWhatsNewRow } from './SettingsMenuWhatsNewRow';
import { SettingsMenuCreateSpaceRow, SettingsMenuManageSpacesRow } from './SettingsMenuWorkspaceRows';
import { SettingMenuCalendarsTab } from './tabs/SettingMenuCalendarsTab';
import { SettingsMenuAboutTab } from './tabs/SettingsMenuAboutTab';
import { SettingsMenuDefaultLanguageTab } from './tabs/SettingsMenuDefaultLanguageTab';
import { SettingsMenuDefaultListTab } from './tabs/SettingsMenuDefaultListTab';
import { SettingsMenuDefaultViewTab } from './tabs/SettingsMenuDefaultViewTab';
import { SettingsMenuDeleteAccountTab } from './tabs/SettingsMenuDeleteAccountTab';
import { SettingsMenuDesktopNotifications } from './tabs/SettingsMenuDesktopNotifications';
import { SettingsMenuMyDayResetTime } from './tabs/SettingsMenuMyDayResetTime';
import { SettingsMenuMyDayTab } from './tabs/SettingsMenuMyDayTab';
import { SettingsMenuProfileSignOutTab } from './tabs/SettingsMenuProfileSignOutTab';
import { SettingsMenuProfileTab } from './tabs/SettingsMenuProfileTab';
import { SettingsMenuResetPasswordTab } from './tabs/SettingsMenuResetPasswordTab';
import { SettingsMenuSupportTab } from './tabs/SettingsMenuSupportTab';
import { SettingsMenuThemeTab } from './tabs/SettingsMenuThemeTab';
import { SettingsMenuTimeSettingsTab } from './tabs/SettingsMenuTimeSettingsTab';
import { SettingsMenuVoiceSettingsTab } from './tabs/SettingsMenuVoiceSettingsTab';
import { SettingsMenuWorkspaceReminders } from './tabs/SettingsMenuWorkspaceReminders';

/**
 * Every tab of the settings menu and every row of its main tab. Rows appear in the order of this table. The
 * order also sets the direction in which tabs slide, so list a nested tab after the tab that opens it.
 */
const ENTRIES = {
  PROFILE: {
    title: '_.settingsMenu.profile',
    Content: SettingsMenuProfileTab,
    row: { section: 'account', icon: <User aria-hidden /> },
  },
  PROFILE_SIGNOUT: {
    title: 'SettingsMenuProfileTab.nav.signOut',
    Content: SettingsMenuProfileSignOutTab,
  },
  RESET_PASSWORD: {
    title: '_.settingsMenu.resetPassword',
    Content: SettingsMenuResetPasswordTab,
    isLockedWhilePending: true,
    resetsAuthError: true,
  },
  DELETE_ACCOUNT: {
    title: '_.settingsMenu.deleteAccount',
    Content: SettingsMenuDeleteAccountTab,
    isLockedWhilePending: true,
    resetsAuthError: true,
  },
  INTEGRATIONS: {
    title: '_.settingsMenu.integrations',
    Content: SettingsMenuIntegrationsTab,
    row: { section: 'account', icon: <Link2 aria-hidden /> },
  },
  PHONE_VERIFICATION: {
    title: 'SettingsMenu.tabs.phoneVerification.title',
    Content: PhoneVerificationTab,
    isLockedWhilePending: true,
  },
  WHATSAPP: {
    title: 'SettingsMenu.tabs.whatsapp.title',
    Content: WhatsAppTab,
    isLockedWhilePending: true,
  },
  ZAPIER: {
    title: 'SettingsMenu.tabs.zapier.title',
    Content: SettingsMenuZapierTab,
    isLockedWhilePending: true,
  },
  ZOOM: {
    title: 'SettingsMenu.tabs.zoom.title',
    Content: SettingsMenuZoomTab,
    isLockedWhilePending: true,
  },
  DONE_TASK: {
    title: '_.settingsMenu.doneTasks',
    Content: SettingsMenuDoneTasks,
    row: { section: 'account', icon: <ListChecks aria-hidden /> },
  },
  IMPORT: {
    title: '_.import',
    Content: SettingsMenuImportTab,
    row: { section: 'account', Component: SettingsMenuImportRow },
  },
  MANAGE_SPACES: {
    row: { section: 'spaces', Component: SettingsMenuManageSpacesRow },
  },
  WORKSPACE_REMINDERS: {
    title: '_.settingsMenu.spaceReminders',
    Content: SettingsMenuWorkspaceReminders,
    row: {
      section: 'spaces',
      icon: <AlarmClock aria-hidden />,
      title: 'SettingsMenuSettingsTab.button.space-reminders',
    },
  },
  WORKSPACE_ARCHIVED_BOARDS: {
    title: '_.settingsMenu.archivedBoards',
    Content: SettingsMenuWorkspaceArchivedBoards,
    row: {
      section: 'spaces',
      icon: <ArchiveRestore aria-hidden />,
      title: 'SettingsMenuSettingsTab.button.archived-boards',
    },
  },
  CREATE_SPACE: {
    row: { section: 'spaces', Component: SettingsMenuCreateSpaceRow },
  },
  MYDAY: {
    title: 'SettingsMenu.tabs.myday.title',
    Content: SettingsMenuMyDayTab,
    row: { section: 'preferences', icon: <MyDayIcon />, title: 'SettingsMenuSettingsTab.title.myday' },
  },
  MYDAY_RESET_TIME: {
    title: 'SettingsMenu.tabs.mydayResetTime.title',
    Content: SettingsMenuMyDayResetTime,
  },
  EXTERNAL_SUGGESTIONS: {
    title: '_.external.externalSuggestions.title',
    Content: SettingsMenuExternalSuggestionsTab,
  },
  EXTERNAL_SUGGESTIONS_MONDAY: {
    title: '_.external.monday',
    Content: SettingsMenuMondayTab,
  },
  CALENDARS: {
    title: 'SettingsMenu.tabs.calendars.title',
    Content: SettingMenuCalendarsTab,
    row: {
      section: 'preferences',
      icon: <Calendar aria-hidden />,
      title: 'SettingsMenuSettingsTab.title.calendars',
    },
  },
  THEME: {
    title: '_.settingsMenu.theme',
    Content: SettingsMenuThemeTab,
    row: { section: 'preferences', icon: <Lightbulb aria-hidden /> },
  },
  BACKGROUND: {
    title: 'SettingsMenu.tabs.chooseBackground.title',
    Content: SettingsMenuBackgroundTab,
    HeaderAccessory: SettingsMenuBackgroundSearch,
    row: { section: 'preferences', Component: SettingsMenuBackgroundRow },
  },
  DESKTOP_NOTIFICATIONS: {
    title: '_.settingsMenu.desktopNotifications',
    Content: SettingsMenuDesktopNotifications,
    row: { section: 'preferences', Component: SettingsMenuNotificationsRow },
  },
  DEFAULT_VIEW: {
    title: '_.settingsMenu.defaultView',
    Content: SettingsMenuDefaultViewTab,
    row: { section: 'preferences', icon: <PanelLeft className="rtl-mirror-icon" aria-hidden /> },
  },
  DEFAULT_LIST: {
    title: '_.settingsMenu.defaultList',
    Content: SettingsMenuDefaultListTab,
    row: { section: 'preferences', icon: <List aria-hidden /> },
  },
  TIME_SETTINGS: {
    title: '_.settingsMenu.timeSettings',
    Content: SettingsMenuTimeSettingsTab,
    row: { section: 'preferences', icon: <CalendarClock aria-hidden /> },
  },
  VOICE_SETTINGS: {
    title: '_.ai-voice-mode.title',
    Content: SettingsMenuVoiceSettingsTab,
    row: { section: 'preferences', Component: SettingsMenuVoiceRow },
  },
  LANGUAGES: {
    title: '_.settingsMenu.language',
    Content: SettingsMenuDefaultLanguageTab,
    row: { section: 'preferences', icon: <Languages aria-hidden /> },
  },
  WHATS_NEW: {
    row: { section: 'velmo', Component: SettingsMenuWhatsNewRow },
  },
  KEYBOARD_SHORTCUTS: {
    row: { section: 'velmo', Component: SettingsMenuShortcutsRow },
  },
  SUPPORT: {
    title: '_.settingsMenu.support',
    Content: SettingsMenuSupportTab,
    row: { section: 'velmo', icon: <CircleHelp aria-hidden /> },
  },
  ABOUT: {
    title: '_.settingsMenu.about',
    Content: SettingsMenuAboutTab,
    row: { section: 'velmo', icon: <Info aria-hidden /> },
  },
} satisfies Record<string, SettingsMenuEntry>;

/**
 * Holds the exact keys and the exact shape of each entry. That works because `satisfies` checks
 * the table against `SettingsMenuEntry` without widening it. Annotating `ENTRIES` as a record with
 * `string` keys would lose the individual keys, and `SettingsMenuTabLabel` could no longer be
 * derived from them. In that type, an entry that fits `SettingsMenuTab` yields its own key and any
 * other yields `never`, which disappears from a union. A new tab therefore becomes a valid label
 * by being added to the table, and renaming a key makes the compiler report the places that still
 * use the old label.
 */
type Entries = typeof ENTRIES;

/** The main tab, or the key of an entry that has a tab. */
export type SettingsMenuTabLabel =
  'SETTINGS' | { [Key in keyof Entries]: Entries[Key] extends SettingsMenuTab ? Key : never }[keyof Entries];

/**
 * The same object under a wider type, for lookups with any string and for iteration. Nothing is
 * copied, so iterating follows the order of the table. This relies on the keys being words:
 * JavaScript moves integer-like keys such as '7' to the front. A string that is no key gives
 * undefined at run time, although the declared value type doesn't mention it. 'SETTINGS' is such a
 * case, being a valid label without an entry, so code that accepts a label has to treat the main
 * tab separately. `Readonly` forbids assignments at compile time only, as the object isn't frozen.
 */
export const SETTINGS_MENU_ENTRIES: Readonly<Record<string, SettingsMenuEntry>> = ENTRIES;
