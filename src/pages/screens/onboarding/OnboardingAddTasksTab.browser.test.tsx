/*
 * Checks the tab for first tasks in a real browser with its style sheets, since one test measures
 * where a field lies on the page. `Page` keeps the names in state, as the tab itself only reports
 * changes.
 */
import '../../kit/tokens.css';
import '../../kit/base.css';
import './Onboarding.css';
import { cleanup, render, screen } from '@testing-library/react';
import { useState } from 'react';
import { afterEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { I18nProvider } from '../../../i18n/I18nProvider';
import { englishLocaleData } from '../../../i18n/locale/englishLocaleData';
import { OnboardingAddTasksTab } from './OnboardingAddTasksTab';

afterEach(cleanup);

function Page() {
  const [taskNames, setTaskNames] = useState<readonly string[]>(['', '', '']);
  return (
    <I18nProvider {...englishLocaleData}>
      <div className="Onboarding" style={{ width: 800 }}>
        <OnboardingAddTasksTab name="Ada" taskNames={taskNames} onChange={setTaskNames} onSubmit={() => {}} />
      </div>
    </I18nProvider>
  );
}

// The fonts must have loaded before the first measurement, or a late font could move the field and
// fail the test without any change of title.
test('the first typed letter changes the title but does not move the field', async () => {
  render(<Page />);
  await document.fonts.ready;
  const [field] = screen.getAllByRole('textbox');
  if (!field) throw new Error('The first field is missing');
  const { top } = field.getBoundingClientRect();
  await userEvent.type(field, 'a');
  screen.getByRole('heading', { name: 'Great start!' });
  expect(field.getBoundingClientRect().top).toBe(top);
});

// 'Call back' must land in the second field. Had the double click counted twice, the laundry would
// fill that one too.
test('a double click on an example adds it once', async () => {
  render(<Page />);
  await userEvent.dblClick(screen.getByRole('button', { name: 'Laundry' }));
  await userEvent.click(screen.getByRole('button', { name: 'Call back' }));
  const values = screen.getAllByRole<HTMLInputElement>('textbox').map(({ value }) => value);
  expect(values).toEqual(['Do the laundry', 'Call back', '']);
});
