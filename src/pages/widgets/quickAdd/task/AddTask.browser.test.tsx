import { cleanup, render, screen, waitFor } from '@testing-library/react';
import type { ComponentProps } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { createStoreWrapper } from '../../../../../test/pages/createStoreWrapper';
import { TASK_TITLE_MAX_LENGTH } from '../../../../model/config/limits';
import { UserSettingsRecord } from '../../../../model/records/UserSettingsRecord';
import { VelmoErrorReporter } from '../../../../model/VelmoErrorReporter';
import '../../../kit/tokens.css';
import '../../../kit/base.css';
import { AddTask } from './AddTask';
import { useQuickAdd } from './useQuickAdd';

const NOW = new Date(2027, 2, 10, 10);
const tomorrowAt = (hours: number) => new Date(2027, 2, 11, hours).getTime();
const PHRASES = { 'tomorrow 5pm': tomorrowAt(17), tomorrow: tomorrowAt(9) };
const SLOW = { timeout: 30_000 };

document.head.insertAdjacentHTML('beforeend', '<meta name="velmo-service" content="http://localhost:1">');

beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: NOW, shouldAdvanceTime: true }));
afterEach(() => {
  cleanup();
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/** A date service that knows two phrases, and whose answers a test can hold back. */
function playDateService() {
  const service = { gate: Promise.resolve(), answered: [] as string[] };
  vi.spyOn(window, 'fetch').mockImplementation(async (address) => {
    const query = new URL(String(address)).searchParams.get('q');
    if (query === null) return Response.json({});
    await service.gate;
    const items = Object.entries(PHRASES).flatMap(([words, time]) => {
      const start = query.indexOf(words);
      const value = new Date(time).toISOString();
      return start < 0 ? [] : { start, end: start + words.length, type: 'value', value };
    });
    // Counted when the page has had its turn with it.
    setTimeout(() => service.answered.push(query));
    const body = { entities: { 'wit$datetime:datetime': items } };
    return Object.assign(new Response(), { json: async () => body });
  });
  return service;
}

type BarProps = Partial<ComponentProps<typeof AddTask>>;

function View(props: BarProps) {
  const add = useQuickAdd();
  return (
    <div style={{ paddingBlockStart: 400 }}>
      <AddTask showToolbarWhenFocused onAdd={(input) => add(input, {})} {...props} />
    </div>
  );
}

async function openBar(props?: BarProps) {
  const service = playDateService();
  const { wrapper, sync, desktop } = await createStoreWrapper({
    category: [
      { id: 'personal', name: 'Personal', position: '7000', isDefault: true },
      { id: 'house', name: 'Household', position: '8000' },
    ],
    label: [
      { id: 'hobby', name: 'Hobby', color: '#ff3d56' },
      { id: 'home', name: 'home', color: '#2fc14a' },
    ],
  });
  // With the usual settings, under which dates are looked for.
  desktop.signIn();
  render(<View {...props} />, { wrapper });
  await userEvent.click(screen.getByRole('button', { name: 'Add Task' }));
  const expectTasks = (tasks: object[]) =>
    waitFor(() => expect([...sync.read().task.values()]).toMatchObject(tasks), SLOW);
  return { service, sync, desktop, expectTasks };
}

const getField = () => screen.getByRole('textbox', { name: 'Add Task' });
const press = (name: string | RegExp) => page.getByRole('button', { name, exact: true }).click();
const findMark = () => screen.findByRole('mark', {}, SLOW);

function paste(text: string): void {
  const clipboardData = new DataTransfer();
  clipboardData.setData('text/plain', text);
  getField().dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }));
}

function createGate() {
  const gate = { open() {} };
  return Object.assign(gate, {
    opened: new Promise<void>((resolve) => Object.assign(gate, { open: resolve })),
  });
}

const loading = createGate();
vi.mock('../../../kit/hooks/LazyModule', async (importOriginal) => {
  const original = await importOriginal<typeof import('../../../kit/hooks/LazyModule')>();
  class LazyModule extends original.LazyModule<unknown> {
    override load = () => loading.opened.then(() => super.load());
  }
  return { ...original, LazyModule };
});

/** The editor loads once, so whatever needs it missing comes first. */
test('what is typed while the editor loads counts as if it had been there', async () => {
  const { expectTasks } = await openBar();
  await userEvent.keyboard('Milk{Enter}Dentist #hom{Enter}{Enter}Bre');
  expect(getField().tagName).toBe('TEXTAREA');

  loading.open();
  await waitFor(() => expect(getField().isContentEditable).toBe(true), SLOW);
  await userEvent.keyboard('ad{Enter}');
  await expectTasks([
    { title: 'Milk', labels: [] },
    { title: 'Dentist', labels: ['home'] },
    { title: 'Bread', labels: [] },
  ]);
});

async function openLoadedBar(props?: BarProps) {
  loading.open();
  const bar = await openBar(props);
  await waitFor(() => expect(getField().isContentEditable).toBe(true), SLOW);
  return bar;
}

test('date, label and list leave the title and come to the task, and not to the next', async () => {
  const { expectTasks } = await openLoadedBar();
  await userEvent.keyboard('Call the dentist tomorrow 5pm');
  expect((await findMark()).textContent).toBe('tomorrow 5pm');
  await userEvent.keyboard(' #ho{ArrowDown}{ArrowDown}{Enter}/HOU{Tab}{Enter}Salt{Enter}');

  await expectTasks([
    {
      title: 'Call the dentist',
      categoryId: 'house',
      labels: ['home'],
      dueDate: PHRASES['tomorrow 5pm'],
      alert: { type: 'OFFSET', offset: 0 },
    },
    { title: 'Salt', categoryId: 'personal', labels: [], dueDate: 0, alert: null },
  ]);
});

test('a task added before the answer gets its date when that comes, unless it was changed meanwhile', async () => {
  const { service, sync, expectTasks } = await openLoadedBar();
  await userEvent.keyboard('Dentist tomorrow');
  await findMark();
  const answers = createGate();
  service.gate = answers.opened;
  await userEvent.keyboard(' 5pm{Enter}Milk tomorrow{Enter}Eggs tomorrow{Enter}Salt');
  await expectTasks([{ title: 'Dentist 5pm' }, { title: 'Milk tomorrow' }, { title: 'Eggs tomorrow' }]);
  const eggs = [...sync.read().task.values()].slice(-1);
  sync.update({ task: eggs.map((task) => task.set('title', 'Six eggs')) });

  answers.open();
  await waitFor(() => expect(service.answered).toContain('Eggs tomorrow'), SLOW);
  await userEvent.keyboard('{Enter}');
  await expectTasks([
    { title: 'Dentist', dueDate: PHRASES['tomorrow 5pm'] },
    { title: 'Milk', dueDate: PHRASES.tomorrow },
    { title: 'Six eggs', alert: null },
    { title: 'Salt', alert: null },
  ]);
});

test('without the service, tasks are added as they were typed', async () => {
  const report = vi.spyOn(VelmoErrorReporter, 'captureException').mockReturnValue('');
  const { expectTasks } = await openLoadedBar();
  vi.mocked(fetch).mockRejectedValue(new TypeError('Failed to fetch'));
  await userEvent.keyboard('Milk tomorrow{Enter}');
  await waitFor(() => expect(report).toHaveBeenCalled(), SLOW);
  await expectTasks([{ title: 'Milk tomorrow', alert: null }]);
});

test('a rejected date stays in the title, also in that of the next task', async () => {
  const { service, expectTasks } = await openLoadedBar();
  await userEvent.keyboard('Read tomorrow');
  await findMark();
  await press(/^Reminder: /);
  expect(screen.queryByRole('mark')).toBeNull();
  await userEvent.keyboard('{Enter}Write tomorrow{Enter}');

  await waitFor(() => expect(service.answered).toContain('Write tomorrow'), SLOW);
  await expectTasks([
    { title: 'Read tomorrow', alert: null },
    { title: 'Write tomorrow', alert: null },
  ]);
});

test('editing inside the marked words unmarks them and keeps the caret', async () => {
  await openLoadedBar();
  await userEvent.keyboard('Milk tomorrow');
  await findMark();
  await userEvent.keyboard('{ArrowLeft>3/}xy');
  expect(getField().textContent).toBe('Milk tomorxyrow');
  expect(screen.queryByRole('mark')).toBeNull();
});

test('turning detection off in the settings takes the mark away', async () => {
  const { desktop } = await openLoadedBar();
  await userEvent.keyboard('Milk tomorrow');
  await findMark();
  desktop.signIn({ webConfig: UserSettingsRecord.create({ smartTypeTimeDetection: false }) });
  await waitFor(() => expect(screen.queryByRole('mark')).toBeNull(), SLOW);
});

test.each([
  ['#xyz{Enter}', '#xyz'],
  ['a#ho{Enter}', 'a#ho'],
  ['#ho again{Enter}', '#ho again'],
  ['Room #ho{Escape}{Enter}', 'Room #ho'],
  ['Room #ho{ArrowLeft}{Enter}', 'Room #ho'],
])('%s accepts nothing', async (keys, title) => {
  const { expectTasks } = await openLoadedBar();
  await userEvent.keyboard(keys);
  await expectTasks([{ title, labels: [] }]);
});

test('a label and a list are made on the spot, by keyboard', async () => {
  const { sync, expectTasks } = await openLoadedBar();
  await userEvent.keyboard('Sow #seeds');
  await expect.element(page.getByRole('button', { name: 'Create tag “seeds”' })).toBeVisible();
  await userEvent.keyboard('{Tab}{Enter}/Garden');
  await expect.element(page.getByRole('button', { name: 'Create list “Garden”' })).toBeVisible();
  await userEvent.keyboard('{ArrowDown}{Enter}beans{Enter}');

  const { label, category } = sync.read();
  const labels = [[...label.values()].find(({ name }) => name === 'seeds')?.id];
  const categoryId = [...category.values()].find(({ name }) => name === 'Garden')?.id;
  await expectTasks([{ title: 'Sow beans', labels, categoryId }]);
});

test('the tools of a list view open the popovers, and typing goes on', async () => {
  const { expectTasks } = await openLoadedBar();
  await userEvent.keyboard('Mop');
  await press('Labels');
  await page.getByRole('checkbox', { name: 'home' }).click();
  await press('List');
  await press(/^Household/);
  await userEvent.keyboard(' up{Enter}');
  await expectTasks([{ title: 'Mop up', labels: ['home'], categoryId: 'house' }]);
});

test('the tools of a column open dialogs, and typing goes on', async () => {
  const { expectTasks } = await openLoadedBar({ showToolbarWhenFocused: false, initialCategoryId: 'house' });
  expect(screen.queryByRole('button', { name: 'List' })).toBeNull();
  await userEvent.keyboard('Mop');
  await press('List');
  await page.getByText('Personal').click();
  await userEvent.keyboard(' up');
  await press('Reminder');
  await press('Someday');
  await userEvent.keyboard('!{Enter}');
  await expectTasks([{ title: 'Mop up!', categoryId: 'personal', dueDate: null, alert: { type: 'NONE' } }]);
});

test('pasted lines are offered as one task each', async () => {
  const onAddMultiline = vi.fn();
  await openLoadedBar({ onAddMultiline });
  paste('Milk\r\n\n  Eggs \nSalt');
  await press('Add 3 tasks?');
  expect(onAddMultiline.mock.calls).toEqual([[{ lines: ['Milk', 'Eggs', 'Salt'] }]]);
  await waitFor(() => expect(getField().textContent).toBe(''), SLOW);
});

test('the title is held at its limit, in whole characters', async () => {
  const { expectTasks } = await openLoadedBar();
  const title = 'a'.repeat(TASK_TITLE_MAX_LENGTH - 1);
  paste(`${title}🎉 and more`);
  await userEvent.keyboard('{Enter}');
  await expectTasks([{ title }]);
});

test('Escape closes the empty field and gives the focus back, but throws no text away', async () => {
  await openLoadedBar();
  await userEvent.keyboard('a{Escape}');
  expect(getField().textContent).toBe('a');
  await userEvent.keyboard('{Backspace}{Escape}');
  expect(document.activeElement).toBe(screen.getByRole('button', { name: 'Add Task' }));
});
