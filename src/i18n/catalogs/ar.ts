/*
 * Registers moment's Arabic locale, changes how it writes digits, and exports the time formatters
 * and Arabic texts. The locale import runs before `updateLocale`, which therefore adjusts the full
 * definition. That change applies to every user of the same moment instance.
 */
import moment from 'moment';
import 'moment/locale/ar';
import { dottedTimeFormatters, type TimeFormatters } from '../formatting/timeFormatters';
import type { TranslatedMessages } from '../locale/LanguageModule';

// Keep Western digits in dates. By default, moment converts them to Arabic-Indic digits.
moment.updateLocale('ar', { preparse: (text: string) => text, postformat: (text: string) => text });

/**
 * The override must follow the spread, or the shared value would win. ISO weekdays run from 1 for
 * Monday to 7 for Sunday, so the week starts on Sunday.
 */
export const timeFormatters: TimeFormatters = { ...dottedTimeFormatters, isoWeekStartDay: 7 };

/**
 * Some entries are in English, and the catalog test compares texts of fixed wording, so check
 * there before changing one. In the snooze texts, 1 selects `one` and 3 falls to `other`.
 */
export const importedMessages: TranslatedMessages = {
  'AddCardContentButton.third-party.microsoft-onedrive': 'OneDrive',
  'AppLoginLoadingControl.loadingText': 'Getting things ready',
  'DateTimePicker2.form.date': 'Date',
  'FileAttachmentErrorModal.error.unknown.message':
    'Oh-oh, something went wrong. {newLine}Please try again in a few minutes.',
  'SettingMenuCalendarsTab.calendarProvider.icloud': 'iCloud',
  'SettingsMenu.tabs.zapier.title': 'Zapier',
  'SettingsMenuIntegrationsTab.nav.slack': 'Slack',
  'SettingsMenuSettingsTab.title.account': 'Account',
  'SettingsMenuSettingsTab.title.velmo': 'Velmo',
  'SettingsMenuTimeSettingsTab.title.weekStartsOn': 'Week starts on',
  'TaskEditPaneDetails.category.title': 'List',
  '_.buttons.back': 'Back',
  '_.buttons.snooze-for-hours': 'غفوة لمدة {hours, plural, one {# ساعة} other {# ساعات}}',
  '_.buttons.snooze-for-minutes': 'غفوة لمدة {minutes, plural, one {# دقيقة} other {# دقائق}}',
  '_.iso-weekday.1': 'Monday',
  '_.iso-weekday.6': 'Saturday',
  '_.iso-weekday.7': 'Sunday',
  '_.or': 'or',
  '_.ordinal': '{value, selectordinal, one {#st} two {#nd} few {#rd} other {#th} }',
  '_.smart-type.label.options.title': '#{labelName}',
  '_.theme.dark': 'داكن',
};
