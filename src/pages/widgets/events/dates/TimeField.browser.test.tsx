/*
 * Checks in a real browser that the element beside a `TimeField` stays in place while the field
 * holds a shorter text than before.
 */
import '../../../kit/tokens.css';
import '../../../kit/base.css';
import { cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { I18nProvider } from '../../../../i18n/I18nProvider';
import { englishLocaleData } from '../../../../i18n/locale/englishLocaleData';
import { TimeField } from './TimeField';

afterEach(cleanup);

test('typing a time does not move what follows the field', async () => {
  render(
    <I18nProvider {...englishLocaleData}>
      <div style={{ display: 'flex' }}>
        <TimeField label="From" value={new Date(2026, 2, 9, 15).getTime()} onChange={() => {}} />
        <span>to</span>
      </div>
    </I18nProvider>,
  );
  const left = () => screen.getByText('to').getBoundingClientRect().left;
  await userEvent.click(screen.getByLabelText('From'));
  // The reference position is taken after the focus, which fixes the field's minimum width, and
  // after the fonts have loaded, so that only the typing can move the text.
  await document.fonts.ready;
  const initial = left();
  await userEvent.keyboard('4p');
  expect(screen.getByLabelText<HTMLInputElement>('From').value).toBe('4p');
  // With 0 digits, a difference of less than half a pixel is accepted.
  expect(left()).toBeCloseTo(initial, 0);
});
