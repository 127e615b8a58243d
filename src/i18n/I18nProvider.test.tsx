/*
 * Checks the provider together with the hook and components that read its context. The tests cover
 * rich messages rendered to HTML, dates under two sets of user settings, and the effects that
 * reach outside React: the document's direction, the body class and a shared `VelmoI18n` instance.
 */
import { cleanup, render, renderHook } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { UserSettingsRecordDateFormat } from '../model/enums/UserSettingsRecordDateFormat';
import { UserSettingsRecordTimeFormat } from '../model/enums/UserSettingsRecordTimeFormat';
import { FormattedList } from './FormattedList';
import { FormattedMessage } from './FormattedMessage';
import { I18nProvider } from './I18nProvider';
import { englishLocaleData } from './locale/englishLocaleData';
import { useI18n } from './useI18n';
import { VelmoI18n } from './VelmoI18n';

const { MM_DD_YY, DD_MM_YY } = UserSettingsRecordDateFormat;
const { CLOCK_12, CLOCK_24 } = UserSettingsRecordTimeFormat;

// Unmounting also runs the provider's effect cleanup, which takes the direction class off `body`.
// Without it, `ltr` from an earlier test would remain and the exact `className` comparison in the
// last test would fail.
afterEach(cleanup);

test('renders React elements for placeholders and tags', () => {
  // Spies on `console.error`, despite the variable's name, because React reports missing keys
  // there.
  const warn = vi.spyOn(console, 'error');
  const { container } = render(
    <I18nProvider {...englishLocaleData}>
      <FormattedMessage
        id="_.boardAutomations.list.trigger.card-marked-as-complete"
        values={{
          b: (text) => <b>{text}</b>,
          em: (text) => <em>{text}</em>,
          actions: <FormattedList value={[<i key="1">one</i>, 'two', <i key="3">three</i>]} />,
        }}
      />
    </I18nProvider>,
  );
  expect(container.innerHTML).toBe(
    '<b>When</b> a task <em>is marked as complete</em>, <b>then</b> <i>one</i>, two, and <i>three</i>',
  );
  // React logs an error if it is given an array of elements without keys.
  expect(warn).not.toHaveBeenCalled();
});

// The two rows differ in both settings: the first puts the month first and uses a 12-hour clock,
// the second puts the day first and uses a 24-hour clock.
test.each([
  [{ dateFormat: MM_DD_YY, timeFormat: CLOCK_12 }, '03.05.2025 02:07PM', '03.05.2025'],
  [{ dateFormat: DD_MM_YY, timeFormat: CLOCK_24 }, '05.03.2025 14:07', '05.03.2025'],
])('with the settings %o, formats a date as %s', (settings, dateAndTime, date) => {
  const { result } = renderHook(useI18n, {
    wrapper: ({ children }) => (
      <I18nProvider {...englishLocaleData} {...settings}>
        {children}
      </I18nProvider>
    ),
  });
  // Months count from 0, so 2 is March. The date is in local time, so the expected 14:07 does not
  // depend on the machine's time zone.
  const moment = new Date(2025, 2, 5, 14, 7);
  expect(result.current.formatDate(moment)).toBe(dateAndTime);
  expect(result.current.formatDate(moment, { hasTime: false })).toBe(date);
});

test('updates the document direction and the VelmoI18n instance when the language changes', () => {
  const i18n = new VelmoI18n(englishLocaleData);
  const { rerender } = render(<I18nProvider {...englishLocaleData} locale="he" i18n={i18n} />);
  expect([document.documentElement.dir, document.body.className, i18n.locale]).toEqual(['rtl', 'rtl', 'he']);
  // Without the `locale` override, the language returns to `en`. The old effect's cleanup must
  // remove `rtl` before `ltr` is added, or the class would be `rtl ltr`.
  rerender(<I18nProvider {...englishLocaleData} i18n={i18n} />);
  expect([document.documentElement.dir, document.body.className, i18n.locale]).toEqual(['ltr', 'ltr', 'en']);
});
