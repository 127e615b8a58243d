/*
 * Checks the layout of a task row in a real browser, where widths, wrapping and hover styles take
 * effect. `renderRow` puts one task with a label, list name, reminder and sub-task into a
 * container of fixed size, and the tests then measure the elements' rectangles. The expected
 * widths depend on the imported style sheets and on the loaded font.
 */
import '../../kit/tokens.css';
import '../../kit/base.css';
import { cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { createStoreWrapper } from '../../../../test/pages/createStoreWrapper';
import { TaskAlertType } from '../../../model/enums/TaskAlertType';
import { TaskAlertRecord } from '../../../model/records/TaskAlertRecord';
import { TaskRecord } from '../../../model/records/TaskRecord';
import { TaskItem } from './TaskItem';

afterEach(cleanup);

/**
 * Noon on 10 March 2027 in local time. The task below is due at 9:00 on the same day, so its
 * reminder is overdue and shows only a time.
 */
const NOW = new Date(2027, 2, 10, 12).getTime();

async function renderRow(width: number, title: string) {
  const { wrapper } = await createStoreWrapper({
    category: [{ id: 'home', name: 'Household' }],
    label: [{ id: 'red', name: 'red', color: '#f00' }],
    task: [{ id: 'step', title: 'step', parentGlobalTaskId: 'a' }],
  });
  // The id must be `a`, because the stored sub-task names it as its parent.
  const task = TaskRecord.create({
    id: 'a',
    title,
    categoryId: 'home',
    labels: ['red'],
    dueDate: new Date(2027, 2, 10, 9).getTime(),
    alert: TaskAlertRecord.create({ type: TaskAlertType.OFFSET, offset: 0 }),
  });
  render(
    <div style={{ width, height: 50, container: 'task-groups / size' }}>
      <TaskItem task={task} now={NOW} isCategoryNameVisible onSelect={() => {}} onStatusChange={() => {}} />
    </div>,
    { wrapper },
  );
  // Another font has other widths.
  await document.fonts.ready;
  return screen.getByRole('button', { name: title });
}

/**
 * Lists the positions of the checkbox-independent parts: title, time, icons and dots with an image
 * role, and cut texts. Height is left out of the comparison.
 */
const listParts = () =>
  [...document.querySelectorAll('.TaskItem :is(.TaskItem__title, time, [role="img"], .u-cut)')].map(
    (part) => {
      const { left, top, width } = part.getBoundingClientRect();
      return { left, top, width };
    },
  );

test('nothing in a row moves when the pointer enters it', async () => {
  const title = await renderRow(500, 'Return the ladder');
  const atRest = listParts();
  await userEvent.hover(title);
  // Waiting for the button ensures that the hover styles apply before the second measurement.
  await screen.findByRole('button', { name: 'More options' });
  expect(listParts()).toEqual(atRest);
});

/** Whether the indicator is on the visible line of its group. */
function isShown(part: Element): boolean {
  const group = part.closest('.TaskItemIndicators__group')?.getBoundingClientRect();
  const { top, bottom, right } = part.getBoundingClientRect();
  // An indicator that wrapped to a further line ends below its group and so counts as hidden. One
  // pixel of slack at the bottom and right absorbs fractional sizes.
  return !!group && top >= group.top && bottom <= group.bottom + 1 && right <= group.right + 1;
}

// As the row narrows, the sub-task count goes first, then the list name, then the label. The time
// stays throughout, and only at 330 px is the title cut as well.
test.each([
  [520, ['red', 'Household', '9:00AM', 'Subtasks'], false],
  [470, ['red', 'Household', '9:00AM'], false],
  [410, ['red', '9:00AM'], false],
  [360, ['9:00AM'], false],
  [330, ['9:00AM'], true],
])('a row of %i px shows %j', async (width, expected, isTitleCut) => {
  const title = await renderRow(width, 'Return the long ladder to Tomasz');
  const parts = [screen.getByLabelText('red'), screen.getByText('Household'), screen.getByRole('time')];
  const subTasks = screen.getByLabelText('Subtasks');
  const shown = [...parts, subTasks].filter(isShown);
  expect(shown.map((part) => part.getAttribute('aria-label') ?? part.textContent)).toEqual(expected);
  expect(title.scrollWidth > title.clientWidth).toBe(isTitleCut);
});
