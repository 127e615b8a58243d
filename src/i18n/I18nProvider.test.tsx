import { cleanup, render, renderHook } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { FormattedList } from './FormattedList';
import { FormattedMessage } from './FormattedMessage';
import { I18nProvider } from './I18nProvider';
import { englishLocaleData } from './locale/englishLocaleData';
import { useI18n } from './useI18n';
import { VelmoI18n } from './VelmoI18n';

afterEach(cleanup);

test('elements take the places of values and tags', () => {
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
  // React would ask for keys.
  expect(warn).not.toHaveBeenCalled();
});

test.each([
  [{ dateFormat: 0, timeFormat: 0 }, '03.05.2025 02:07PM', '03.05.2025'],
  [{ dateFormat: 1, timeFormat: 1 }, '05.03.2025 14:07', '05.03.2025'],
])('with %o a date is %s', (settings, dateAndTime, date) => {
  const { result } = renderHook(useI18n, {
    wrapper: ({ children }) => (
      <I18nProvider {...englishLocaleData} {...settings}>
        {children}
      </I18nProvider>
    ),
  });
  const moment = new Date(2025, 2, 5, 14, 7);
  expect(result.current.formatDate(moment)).toBe(dateAndTime);
  expect(result.current.formatDate(moment, { hasTime: false })).toBe(date);
});

test('the page and the formatting object follow the language', () => {
  const i18n = new VelmoI18n(englishLocaleData);
  const { rerender } = render(<I18nProvider {...englishLocaleData} locale="he" i18n={i18n} />);
  expect([document.documentElement.dir, document.body.className, i18n.locale]).toEqual(['rtl', 'rtl', 'he']);
  rerender(<I18nProvider {...englishLocaleData} i18n={i18n} />);
  expect([document.documentElement.dir, document.body.className, i18n.locale]).toEqual(['ltr', 'ltr', 'en']);
});
