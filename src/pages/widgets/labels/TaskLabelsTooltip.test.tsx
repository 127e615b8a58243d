import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import type { ReactNode } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { createStoreWrapper } from '../../../../test/pages/createStoreWrapper';
import { updateLabel } from '../../data/labels/labelUpdates';
import { EditModal } from './EditModal';
import { TaskLabelsModal } from './TaskLabelsModal';
import { TaskLabelsTooltip } from './TaskLabelsTooltip';

afterEach(cleanup);

const [RED, SKY] = ['#ff3d56', '#0da5f3'];
const TASK = { id: 'task', title: 'Dust', labels: ['home', 'cafe'] };

async function show(element: ReactNode) {
  const { wrapper, sync } = await createStoreWrapper({
    task: [TASK],
    label: [
      { id: 'home', name: 'Home ', color: SKY },
      { id: 'cafe', name: 'Cafe\u0301', color: RED },
      { id: 'priority', name: 'Priority', color: SKY, isPredefined: true },
      { id: 'old', name: 'Old', color: SKY, isDeleted: true },
    ],
  });
  const { rerender } = render(element, { wrapper });
  const getNames = () => [...sync.read().label.values()].flatMap((l) => (l.isDeleted ? [] : l.name.trim()));
  return { sync, getNames, rerender };
}

const press = (name: string | RegExp, role = 'button') => fireEvent.click(screen.getByRole(role, { name }));
const type = (name: string, value: string) =>
  fireEvent.change(screen.getByRole('textbox', { name }), { target: { value } });
const getRows = () =>
  screen.queryAllByRole('checkbox').map(({ textContent }) => textContent?.trim().normalize());

test("the service's own labels come first and can't be edited; the search ignores case and form", async () => {
  await show(<TaskLabelsModal isVisible task={TASK} onClose={() => {}} />);
  expect(getRows()).toEqual(['Priority', 'Café', 'Home']);
  expect(screen.queryByRole('button', { name: 'Edit Priority' })).toBeNull();
  type('Search tags', ' É ');
  expect(getRows()).toEqual(['Café']);
});

test('nothing is written before saving, and then only what the picker changed', async () => {
  const { sync, getNames } = await show(<TaskLabelsModal isVisible task={TASK} onClose={() => {}} />);
  press(/^Edit Caf/);
  press('Delete Tag');
  press('New tag');
  type('Tag name', 'Garden');
  press('Save');
  press('Priority', 'checkbox');
  expect(getNames()).toEqual(['Home', 'Cafe\u0301', 'Priority']);

  const home = sync.read().label.get('home');
  act(() => sync.update({ label: home ? [updateLabel(home, 1, [['name', 'Renamed elsewhere']])] : [] }));
  press('Save');

  expect(getNames()).toEqual(['Renamed elsewhere', 'Priority', 'Garden']);
  const { task, label } = sync.read();
  const taskLabels = task.get('task')?.labels.map((id) => label.get(id)?.name);
  expect(taskLabels?.toSorted()).toEqual(['Garden', 'Priority', 'Renamed elsewhere']);
});

test('labels that the task got or lost elsewhere while the picker was open stay so', async () => {
  const picker = (labels: string[]) => (
    <TaskLabelsModal isVisible task={{ ...TASK, labels }} onClose={() => {}} />
  );
  const { sync, rerender } = await show(picker(['home', 'cafe']));
  press('Home', 'checkbox');
  rerender(picker(['home', 'priority']));
  press('Save');
  expect(sync.read().task.get('task')?.labels).toEqual(['priority']);
});

test.each([
  ['Home', SKY, false],
  ['Caf\u00e9', RED, false],
  ['   ', SKY, false],
  ['home', SKY, true],
  ['Home', RED, true],
  ['Old', SKY, true],
])('a new label "%s" in %s is saved: %s', async (name, color, isSaved) => {
  const close = vi.fn();
  const { getNames } = await show(<EditModal status={1} close={close} />);
  type('Tag name', name);
  press(color, 'checkbox');
  press('Save');
  expect(getNames().slice(3)).toEqual(isSaved ? [name] : []);
  expect(close).toHaveBeenCalledTimes(isSaved ? 1 : 0);
  expect(screen.queryByText('An identical tag already exists.') !== null).toBe(
    !isSaved && name.trim() !== '',
  );
});

test.each([
  [0, 'mixed', ['home'], ['home']],
  [1, 'false', [], []],
  [2, 'true', ['home'], []],
])('a label of only some tasks is, after %i presses, %s', async (count, state, taskLabels, mixed) => {
  const update = vi.fn();
  await show(
    <TaskLabelsTooltip
      taskLabelsIds={['home']}
      initialMixedSelectionLabels={['home']}
      updateTaskLabels={update}
      closeEditLabelsModal={() => {}}
    />,
  );
  for (let i = 0; i < count; i++) press('Home', 'checkbox');
  expect(screen.getByRole('checkbox', { name: 'Home' }).getAttribute('aria-checked')).toBe(state);
  press('Save');
  expect(update).toHaveBeenCalledWith({
    labelsUpdates: [],
    taskLabels,
    mixedSelectionLabels: new Set(mixed),
  });
});
