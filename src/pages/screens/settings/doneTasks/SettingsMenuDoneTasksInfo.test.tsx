/*
 * Checks that the total of completed tasks never falls below the number of archived tasks at hand,
 * by rendering the info with two tasks finished just now and different counters from the service.
 */
import { cleanup, render } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { createPageWrapper } from '../../../../../test/pages/createPageWrapper';
import { FakeDesktop } from '../../../../../test/pages/FakeDesktop';
import { TaskRecord } from '../../../../model/records/TaskRecord';
import { SettingsMenuDoneTasksInfo } from './SettingsMenuDoneTasksInfo';

afterEach(cleanup);

// The total is the larger of the counter and the two tasks: max(1, 2) = 2 and max(5, 2) = 5. The
// numbers for the week and for today are 2 in both cases.
test.each([
  [1, '2 2 2'], // both were archived with their list
  [5, '5 2 2'],
])(
  'if the service has counted %i completed tasks, the numbers are %s',
  async (completedCounter, expected) => {
    const desktop = new FakeDesktop();
    desktop.signIn({ completedCounter });
    const doneTasks = ['a', 'b'].map((id) => TaskRecord.create({ id, statusUpdateTime: Date.now() }));
    const { container } = render(<SettingsMenuDoneTasksInfo doneTasks={doneTasks} />, {
      wrapper: await createPageWrapper(desktop),
    });
    // The numbers appear in the order total, this week, today.
    const numbers = [...container.querySelectorAll('dd')].map(({ textContent }) => textContent);
    expect(numbers.join(' ')).toBe(expected);
  },
);
