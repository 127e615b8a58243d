/*
 * Checks in a real browser that one gesture calls `onClick` once, however many clicks or key
 * repeats it consists of.
 */
import { render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { I18nProvider } from '../../../i18n/I18nProvider';
import { englishLocaleData } from '../../../i18n/locale/englishLocaleData';
import { TaskItemCheckbox } from './TaskItemCheckbox';

test('a double click and a held Enter key each complete a repeating task once', async () => {
  const complete = vi.fn();
  // A repeating task is unchecked again at once, with its next date.
  render(
    <I18nProvider {...englishLocaleData}>
      <TaskItemCheckbox checked={false} onClick={complete} />
    </I18nProvider>,
  );
  const checkbox = screen.getByRole('checkbox');
  await userEvent.dblClick(checkbox);
  expect(complete).toHaveBeenCalledTimes(1);
  checkbox.focus();
  // Four keydowns and one release: the last three are repeats, whose default action is prevented,
  // so the total goes from 1 to 2.
  await userEvent.keyboard('{Enter>4/}');
  expect(complete).toHaveBeenCalledTimes(2);
});
