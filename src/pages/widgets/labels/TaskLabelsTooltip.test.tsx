/*
 * Tests the label picker through its three entries: for one task, without a task, and directly
 * with a mixed selection. The first two run on a store filled with sample labels, and the
 * assertions read either the screen or that store. Names with stray spaces and decomposed accents
 * are in the sample data on purpose of comparison, so the helpers trim or normalize where a test
 * isn't about them.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import type { ReactNode } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { createStoreWrapper } from '../../../../test/pages/createStoreWrapper';
import { updateLabel } from '../../data/labels/labelUpdates';
import { EditModal } from './EditModal';
import { EditModalStatus } from './EditModalStatus';
import { TaskLabelsModal } from './TaskLabelsModal';
import { TaskLabelsTooltip } from './TaskLabelsTooltip';

afterEach(cleanup);

const [RED, SKY] = ['#ff3d56', '#0da5f3'];
const TASK = { id: 'task', title: 'Dust', labels: ['home', 'cafe'] };

/**
 * Hands back the store to simulate edits from elsewhere, and rerender to change the props of a
 * picker that stays mounted.
 */
async function renderWithLabels(element: ReactNode) {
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
  // Deleted labels stay in the store as records, so they are filtered out here. Initially this
  // gives three names, without "Old".
  const getNames = () => [...sync.read().label.values()].flatMap((l) => (l.isDeleted ? [] : l.name.trim()));
  return { sync, getNames, rerender };
}

const click = (name: string | RegExp, role = 'button') => fireEvent.click(screen.getByRole(role, { name }));
const type = (name: string, value: string) =>
  fireEvent.change(screen.getByRole('textbox', { name }), { target: { value } });
/**
 * Normalizing composes the accent, so the decomposed sample name can be compared with "Café".
 */
const getRows = () =>
  screen.queryAllByRole('checkbox').map(({ textContent }) => textContent?.trim().normalize());

test('predefined labels come first and are not editable; search ignores case and accents', async () => {
  await renderWithLabels(<TaskLabelsModal isVisible task={TASK} onClose={() => {}} />);
  // "Old" is missing because it is deleted.
  expect(getRows()).toEqual(['Priority', 'Café', 'Home']);
  expect(screen.queryByRole('button', { name: 'Edit Priority' })).toBeNull();
  // The spaces and capitals must be ignored, and "fe" must match the accented ending.
  type('Search tags', ' FE ');
  expect(getRows()).toEqual(['Café']);
});

test('a double click on "New tag" opens the form and stays there', async () => {
  await renderWithLabels(<TaskLabelsModal isVisible task={TASK} onClose={() => {}} />);
  // The form's back button has the same name and place.
  for (const detail of [1, 2]) fireEvent.click(screen.getByRole('button', { name: /new tag/i }), { detail });
  // This field exists in the form but not in the list, so finding it proves that the second click
  // didn't go back.
  expect(screen.queryByRole('textbox', { name: 'Tag name' })).not.toBeNull();
});

test('writes nothing until saved, and then only the labels changed in the picker', async () => {
  const { sync, getNames } = await renderWithLabels(
    <TaskLabelsModal isVisible task={TASK} onClose={() => {}} />,
  );
  click(/^Edit Caf/);
  click('Delete Tag');
  type('Search tags', 'Cafe\u0301');
  click('New tag');
  // The form starts with the search text, its decomposed accent unchanged.
  expect(screen.getByRole<HTMLTextAreaElement>('textbox', { name: 'Tag name' }).value).toBe('Cafe\u0301');
  type('Tag name', 'Garden');
  // This saves the form into the picker's working copy; the later Save, on the list, writes to the
  // store.
  click('Save');
  click('Priority', 'checkbox');
  // The deletion and the new label are still pending, so the store has its first three names.
  expect(getNames()).toEqual(['Home', 'Cafe\u0301', 'Priority']);

  // Home is renamed in the store while the picker still holds the old name. If the picker wrote
  // its unchanged labels too, it would undo this.
  const home = sync.read().label.get('home');
  act(() => sync.update({ label: home ? [updateLabel(home, 1, [['name', 'Renamed elsewhere']])] : [] }));
  click('Save');

  expect(getNames()).toEqual(['Renamed elsewhere', 'Priority', 'Garden']);
  const { task, label } = sync.read();
  const taskLabels = task.get('task')?.labels.map((id) => label.get(id)?.name);
  // The order of ids isn't part of the expectation, hence the sorting. Garden is on the task
  // without a click, since a new label starts out selected.
  expect(taskLabels?.toSorted()).toEqual(['Garden', 'Priority', 'Renamed elsewhere']);
});

test('Enter creates a label, and once more Enter puts it on the task', async () => {
  const { sync } = await renderWithLabels(<TaskLabelsModal isVisible task={TASK} onClose={() => {}} />);
  type('Search tags', 'Garden');
  click('New tag');
  // The first Enter submits the form, which brings back the list; the second, in the search field,
  // saves the picker.
  for (const name of ['Tag name', 'Search tags']) {
    fireEvent.keyDown(screen.getByRole('textbox', { name }), { key: 'Enter' });
  }
  const { task, label } = sync.read();
  expect(task.get('task')?.labels.map((id) => label.get(id)?.name)).toContain('Garden');
});

test('keeps labels added to or removed from the task elsewhere while the picker was open', async () => {
  const picker = (labels: string[]) => (
    <TaskLabelsModal isVisible task={{ ...TASK, labels }} onClose={() => {}} />
  );
  const { sync, rerender } = await renderWithLabels(picker(['home', 'cafe']));
  click('Home', 'checkbox');
  // Elsewhere, cafe was removed and priority added. Only the user's own change, the removal of
  // home, may be applied to that list, which leaves priority.
  rerender(picker(['home', 'priority']));
  click('Save');
  expect(sync.read().task.get('task')?.labels).toEqual(['priority']);
});

test.each([
  ['Home', 'Light blue', false],
  ['Caf\u00e9', 'Red', false],
  ['   ', 'Light blue', false],
  ['home', 'Light blue', true],
  ['Home', 'Red', true],
  ['Old', 'Light blue', true],
])('a new label "%s" in %s is saved: %s', async (name, color, isSaved) => {
  const close = vi.fn();
  const { getNames } = await renderWithLabels(<EditModal status={EditModalStatus.CREATE} close={close} />);
  type('Tag name', name);
  click(color, 'checkbox');
  click('Save');
  // The first three names are the sample labels, so the slice leaves just the new one. "Home" in
  // light blue and the composed "Café" in red count as duplicates despite the stored space and
  // accent form, while a deleted label's name may be reused.
  expect(getNames().slice(3)).toEqual(isSaved ? [name] : []);
  expect(close).toHaveBeenCalledTimes(isSaved ? 1 : 0);
  // A blank name is refused without the notice about an identical tag.
  expect(screen.queryByText('An identical tag already exists.') !== null).toBe(
    !isSaved && name.trim() !== '',
  );
});

test.each([
  [0, 'mixed', ['home'], ['home']],
  [1, 'false', [], []],
  [2, 'true', ['home'], []],
])(
  'after %i clicks, a label that only some tasks have is aria-checked=%s',
  async (count, state, taskLabels, mixed) => {
    const update = vi.fn();
    await renderWithLabels(
      <TaskLabelsTooltip
        taskLabelsIds={['home']}
        initialMixedSelectionLabels={['home']}
        updateTaskLabels={update}
        closeEditLabelsModal={() => {}}
      />,
    );
    // Clicks go from mixed to off to on, and never back to mixed.
    for (let i = 0; i < count; i++) click('Home', 'checkbox');
    expect(screen.getByRole('checkbox', { name: 'Home' }).getAttribute('aria-checked')).toBe(state);
    click('Save');
    // An untouched mixed label is reported in both collections; the first click takes it out of
    // the mixed set for good.
    expect(update).toHaveBeenCalledWith({
      labelsUpdates: [],
      taskLabels,
      mixedSelectionLabels: new Set(mixed),
    });
  },
);
