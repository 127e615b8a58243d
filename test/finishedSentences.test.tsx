import { cleanup, render } from '@testing-library/react';
import { uniq } from 'es-toolkit';
import type { ComponentProps, ReactNode } from 'react';
import { afterEach, expect, test } from 'vitest';
import { FormattedMessage } from '../src/i18n/FormattedMessage';
import { I18nProvider } from '../src/i18n/I18nProvider';
import { I18nLocaleLoader } from '../src/i18n/locale/I18nLocaleLoader';
import type { MessageId } from '../src/i18n/MessageId';
import { IsoWeekday } from '../src/model/enums/IsoWeekday';
import { SUPPORTED_LANGUAGE_CODES } from '../src/model/enums/SUPPORTED_LANGUAGE_CODES';
import { TaskRepeatingMethod } from '../src/model/enums/TaskRepeatingMethod';
import { UserSettingsRecordDateFormat } from '../src/model/enums/UserSettingsRecordDateFormat';
import { UserSettingsRecordTimeFormat } from '../src/model/enums/UserSettingsRecordTimeFormat';
import { TaskRecord } from '../src/model/records/TaskRecord';
import { PresetAction } from '../src/pages/screens/boards/automations/rows/presetRows';
import { ActionText } from '../src/pages/screens/boards/automations/texts/actionTexts';
import { getTriggerText } from '../src/pages/screens/boards/automations/texts/triggerTexts';
import { CardRecurrenceText } from '../src/pages/widgets/cardDates/recurrence/CardRecurrenceText';
import { TaskAlertReminderText } from '../src/pages/widgets/reminders/TaskAlertReminderText';
import expectedSentences from './finishedSentences.json';
import { createStoreWrapper } from './pages/createStoreWrapper';

const SUNDAY = new Date(2027, 2, 7, 9, 30).getTime();
const BEFORE = SUNDAY - 1;
const IDA = { id: 'ida', fallback: 'Ida Moreau' };

type CardRecurrence = ComponentProps<typeof CardRecurrenceText>['recurrence'];
const card = (hasTime: boolean, recurrence: object): ReactNode => (
  <CardRecurrenceText dueDate={{ date: SUNDAY, hasTime }} recurrence={recurrence as CardRecurrence} />
);
const task = (repeatingMethod: TaskRepeatingMethod, alert: object): ReactNode => (
  <TaskAlertReminderText
    task={TaskRecord.create({ dueDate: SUNDAY, repeatingMethod, alert })}
    now={BEFORE}
    isoWeekStartDay={IsoWeekday.MONDAY}
  />
);
/** Joins the texts for the numbers that need different forms in some language. */
const counts = (id: MessageId, name: string): ReactNode =>
  [2, 5, 21].map((count) => (
    <span key={count}>
      <FormattedMessage id={id} values={{ [name]: count }} />
      {count < 21 && ' | '}
    </span>
  ));

const sunday = (dayOfWeekIndex: number) => ({ type: 'dayOfWeek', dayOfWeek: 'sun', dayOfWeekIndex });

/** Each is put together from several messages, or from a message and a name, a day or a number. */
const SENTENCES: Readonly<Record<string, ReactNode>> = {
  days: counts('_.tasks.durationDays', 'daysCount'),
  years: counts(
    'TaskReminderTooltipRepeatReminderPicker.alertRepeatInterval.TASK_REPEAT_YEAR.plural',
    'interval',
  ),
  'card, every 2 weeks': card(true, { type: 'weekly', repeatEvery: 2, daysOfWeek: ['mon', 'sun'] }),
  'card, first Sunday': card(true, { type: 'monthly', repeatEvery: 1, repeatBy: sunday(1) }),
  'card without a time, last Sunday': card(false, { type: 'monthly', repeatEvery: 1, repeatBy: sunday(-1) }),
  'card without a time, every 21 days': card(false, { type: 'daily', repeatEvery: 21 }),
  'card, every year': card(true, { type: 'yearly', repeatEvery: 1 }),
  'card, next one': (
    <FormattedMessage
      id="CardRecurrenceModal.footer"
      values={{
        trigger: <FormattedMessage id="CardRecurrenceModal.footer.marked-as-complete" />,
        section: 'Doing',
        fieldsToDuplicate: <FormattedMessage id="CardRecurrenceModal.footer.notes" />,
      }}
    />
  ),
  'task, first Sunday': task(TaskRepeatingMethod.TASK_REPEAT_MONTH, { repeatMonthType: 'ON_DAY' }),
  'task, every 5 years': task(TaskRepeatingMethod.TASK_REPEAT_YEAR, { repeatInterval: 5 }),
  'automation, condition': getTriggerText('board', {
    type: 'card_owner_added',
    filterConfig: { owner: [IDA] },
  }),
  'automation, member': <ActionText boardId="board" action={{ type: 'add_owners', owners: [IDA] }} />,
  'automation, due date': (
    <ActionText boardId="board" action={{ type: 'add_due_date', dueInterval: 'in_2_days' }} />
  ),
  'automation, nothing chosen yet': (
    <PresetAction type="add_tags" startWord="" boardId="board" action={null} onChange={() => {}} />
  ),
  'automation, unknown author': (
    <FormattedMessage
      id="_.boardAutomations.lastUpdatedBy"
      values={{ user: <FormattedMessage id="_.text.unkown" /> }}
    />
  ),
};

afterEach(cleanup);

test.each(SUPPORTED_LANGUAGE_CODES)(
  '%s: texts that are put together from parts read well',
  async (languageCode) => {
    const { wrapper } = await createStoreWrapper({});
    const loader = await I18nLocaleLoader.create({ detectedLocale: languageCode });
    const renderSentences = (dateFormat: UserSettingsRecordDateFormat) => {
      const { container } = render(
        <I18nProvider
          {...loader.localeData}
          dateFormat={dateFormat}
          timeFormat={UserSettingsRecordTimeFormat.CLOCK_24}
        >
          {Object.entries(SENTENCES).map(([name, sentence]) => (
            <div key={name}>{sentence}</div>
          ))}
        </I18nProvider>,
        { wrapper },
      );
      return [...container.children].map((element) => element.textContent);
    };
    const dayFirst = renderSentences(UserSettingsRecordDateFormat.DD_MM_YY);
    const monthFirst = renderSentences(UserSettingsRecordDateFormat.MM_DD_YY);
    // The expected texts have both forms of a sentence that depends on the date format.
    const found = Object.fromEntries(
      Object.keys(SENTENCES).map((name, index) => [
        name,
        uniq([dayFirst[index], monthFirst[index]]).join(' | '),
      ]),
    );
    expect(found).toEqual(expectedSentences[languageCode]);
  },
);
