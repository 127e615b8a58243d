import { screen, waitFor, within } from '@testing-library/react';
import axe from 'axe-core';
import { addDays, lightFormat } from 'date-fns';
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { waitForAnimations } from '../../../../../test/pages/renderApplication';
import { renderKanbanBoard } from '../../../../../test/pages/renderKanbanBoard';
import { BoardViewType } from '../../../../model/enums/BoardViewType';
import type { BoardRecord } from '../../../../model/records/BoardRecord';
// Compiling the views on first use can take longer than a test waits for an element.
import './CalendarView';
import '../kanban/KanbanView';
import '../timeline/TimelineView';

const getDay = (offset: number) => lightFormat(addDays(new Date(), offset), 'yyyy-MM-dd');
const CARDS = {
  now: { dueDate: getDay(0) },
  far: { dueDate: '9999-12-31' },
  swapped: { startDate: getDay(2), dueDate: getDay(0) },
};

const renderBoard = (
  webPreferredView: BoardViewType,
  columns: Record<string, string[]>,
  board?: Partial<BoardRecord>,
) => renderKanbanBoard(columns, { board: { webPreferredView, ...board }, cards: CARDS });
const findCard = (name: string) => screen.findByRole('button', { name });
const findToday = async () => {
  await waitFor(() => expect(document.querySelector('[aria-current="date"]')).not.toBeNull());
  return document.querySelector('[aria-current="date"]') as HTMLElement;
};

test.each([
  ['calendar', BoardViewType.Calendar],
  ['timeline', BoardViewType.Timeline],
])('the %s is accessible, whatever dates its cards have', async (_, viewType) => {
  await renderBoard(viewType, { Todo: ['now', 'far', 'swapped', 'undated'], Empty: [] });
  await findCard('now');
  await findCard('swapped');
  await userEvent.click(screen.getByRole('button', { name: 'No due date' }));
  await waitForAnimations();
  const { violations } = await axe.run(screen.getByRole('main'));
  expect(violations.map(({ id, nodes }) => [id, nodes[0]?.html])).toEqual([]);
});

test.each([
  ['a click on a day', BoardViewType.Calendar, findToday],
  ['"Create" in the timeline', BoardViewType.Timeline, () => screen.findByRole('button', { name: 'Create' })],
])('on a board without sections, %s first offers to add one', async (_, viewType, findTarget) => {
  const { getWrites } = await renderBoard(viewType, {});
  await userEvent.click(await findTarget());
  await userEvent.click(await screen.findByRole('button', { name: 'Add' }));
  const dialog = await screen.findByRole('dialog');
  await userEvent.type(await within(dialog).findByPlaceholderText('Section name'), 'Ideas{Enter}');
  await userEvent.click(await within(dialog).findByRole('button', { name: 'Close' }));
  const title = await screen.findByPlaceholderText('Add a task name');
  await waitFor(() => expect(document.activeElement).toBe(title));
  await userEvent.keyboard(' Buy milk {Enter}');
  await findCard('Buy milk');
  expect(getWrites().flatMap(({ card }) => card ?? [])).toMatchObject([
    { name: 'Buy milk', dueDate: getDay(0) },
  ]);
});

test('a new card that is being written is kept when another member changes the view', async () => {
  const { getWrites, receive } = await renderBoard(BoardViewType.Calendar, { Todo: [] });
  await userEvent.click(await findToday());
  await userEvent.type(await screen.findByPlaceholderText('Add a task name'), 'Buy milk');
  await userEvent.type(screen.getByPlaceholderText('Add a note'), 'Two bottles');
  receive('board', 'plan', { webPreferredView: BoardViewType.Kanban });
  await findCard('Buy milk');
  expect(getWrites().flatMap(({ card }) => card ?? [])).toMatchObject([
    { name: 'Buy milk', note: 'Two bottles', dueDate: getDay(0) },
  ]);
});

test('a click on the edge of a bar opens its card', async () => {
  await renderBoard(BoardViewType.Timeline, { Todo: ['now'] });
  const bar = (await findCard('now')).closest('[data-bar]');
  await userEvent.click(bar?.querySelector('[data-edge="start"]') as Element);
  await screen.findByRole('dialog', { name: 'now' });
});

test.each([
  ['calendar', BoardViewType.Calendar],
  ['timeline', BoardViewType.Timeline],
])('a viewer can open the cards of the %s but not change them', async (_, viewType) => {
  const { getWrites } = await renderBoard(viewType, { Todo: ['now'] }, { boardPermissions: [] });
  (await findCard('now')).focus();
  await userEvent.keyboard('{Alt>}{ArrowRight}{/Alt}');
  if (viewType === BoardViewType.Calendar) await userEvent.click(await findToday());
  expect(screen.queryByRole('dialog')).toBeNull();
  await userEvent.click(await findCard('now'));
  await screen.findByRole('dialog', { name: 'now' });
  expect(getWrites()).toEqual([]);
});
