import { cleanup, render } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { englishLocaleData } from './englishLocaleData';
import { FormattedList } from './FormattedList';
import { FormattedMessage } from './FormattedMessage';
import { I18nProvider } from './I18nProvider';
import { type I18nFormats, useI18n } from './useI18n';

afterEach(cleanup);

function _getFormats(props?: Partial<Parameters<typeof I18nProvider>[0]>): I18nFormats {
  const seen: I18nFormats[] = [];
  function Probe() {
    seen.push(useI18n());
    return null;
  }
  render(
    <I18nProvider {...englishLocaleData} {...props}>
      <Probe />
    </I18nProvider>,
  );
  return seen[0] as I18nFormats;
}

test('elements stand where placeholders and tags are', () => {
  const reportKey = vi.spyOn(console, 'error');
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
  expect(reportKey).not.toHaveBeenCalled();
});
