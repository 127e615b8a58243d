/*
 * Replaces the application's list of screens with a small made-up one and drives the whole
 * application in a browser, to check what a screen definition contributes: routes, shortcuts, deep
 * links, sidebar rows and help rows. One made-up screen loads only when a test says so, and
 * another fails to load, while the real tasks screen stands between them. The tests share one
 * promise and the loaded code, so until the second test calls `finishLoading`, the slow screen
 * stays pending.
 */
import { screen } from '@testing-library/react';
import { type ComponentType, useState } from 'react';
import { useLocation } from 'react-router';
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { renderApplication, startPage } from '../../../../test/pages/renderApplication';
import { DesktopIpcAction } from '../../../model/ipc/DesktopIpcAction';
import { useDeepLink } from '../../navigation/deepLinks/DeepLinkerContext';
import { useRouterSelectMyCalendar, useRouterSelectMyDay } from '../../navigation/routes/navigationHooks';
import { ROUTES_PATHS, type RoutePath } from '../../navigation/routes/ROUTES_PATHS';
import type { ScreenDefinition } from '../../navigation/ScreenDefinition';
import { tasksScreen } from '../../screens/tasks/tasksScreen';

/**
 * `vi.mock` is moved above the imports, so its factory can only use what `vi.hoisted` has created.
 * The definitions need imported values, so they are pushed into this same array later instead of
 * replacing it.
 */
const { screens } = vi.hoisted(() => ({ screens: [] as ScreenDefinition[] }));
vi.mock('./SCREENS', () => ({ SCREENS: screens }));

const RECORDS = { category: [{ id: 'house', name: 'Household', position: '8000', isDefault: true }] };

/**
 * A promise runs its executor at once, so this is assigned before any test starts. Once it has
 * been called, later loads get the same settled promise.
 */
let finishLoading: (component: ComponentType) => void;
const slowCode = new Promise<ComponentType>((resolve) => {
  finishLoading = resolve;
});
const loadSlowRoute = vi.fn(() => slowCode);

function SlowRoute() {
  const [isAdding, setIsAdding] = useState(false);
  // The handler exists only after the code has loaded and the component has mounted. The changed
  // heading therefore shows that an earlier request was kept until then.
  useDeepLink('addtask', () => setIsAdding(true));
  return <h1>{isAdding ? 'Slow screen, adding' : 'Slow screen'}</h1>;
}

/**
 * Handles its link without the route being mounted, which is what lets the link open the screen
 * from elsewhere.
 */
function SlowDeepLinks(): null {
  const select = useRouterSelectMyDay();
  useDeepLink('openmyday', () => select());
  return null;
}

function useSlowRows() {
  const isActive = useLocation().pathname === ROUTES_PATHS.myday;
  return [{ id: 'slow', href: ROUTES_PATHS.myday, title: 'Slow', icon: null, isActive }];
}

/** A path that `getLocationPathnameParams` doesn't know, like that of any newly added screen. */
const NOTES_PATH = '/notes' as RoutePath;

function useNotesRows() {
  const isActive = useLocation().pathname === NOTES_PATH;
  return [{ id: 'notes', href: NOTES_PATH, title: 'Notes', icon: null, isActive }];
}

// The order matters to the sidebar test, which expects `Slow` before the rows of `tasksScreen`.
// `OPEN_SEARCH` directly follows `MYDAY` here, but the help must list it after `Add a new list`,
// as the shortcut table does.
screens.push(
  {
    name: 'slow',
    routes: [{ path: ROUTES_PATHS.myday, load: loadSlowRoute }],
    shortcuts: [
      {
        name: 'MYDAY',
        useHandler: useRouterSelectMyDay,
        help: { section: 'basic', text: 'KeyboardShortcutsModal.keys.MYDAY' },
      },
      { name: 'OPEN_SEARCH', help: { section: 'basic', text: 'KeyboardShortcutsModal.keys.SEARCH' } },
    ],
    DeepLinks: SlowDeepLinks,
    useSidebarRows: useSlowRows,
  },
  tasksScreen,
  {
    name: 'notes',
    routes: [{ path: NOTES_PATH, load: async () => () => <h1>Notes</h1> }],
    useSidebarRows: useNotesRows,
  },
  {
    name: 'broken',
    routes: [{ path: ROUTES_PATHS.myCalendar, load: () => Promise.reject(new Error('Failed to fetch')) }],
    shortcuts: [{ name: 'MY_CALENDAR', useHandler: useRouterSelectMyCalendar }],
  },
);

/**
 * `queryByRole` throws if several links match, so each call also checks that no two rows are
 * current at once.
 */
const getActiveRow = () => screen.queryByRole('link', { current: 'page' })?.textContent;

// Every attempt to load the broken screen is logged.
vi.spyOn(console, 'error').mockImplementation(() => {});

// Loaded code stays cached for the whole file, so the first two tests must stay first.
test('the first render already shows the default view, and other screens load after the first input', async () => {
  await startPage(RECORDS);
  // Queried without waiting, because a retry would hide a first render that showed only a
  // placeholder.
  expect(screen.queryByRole('heading', { name: 'All my tasks' })).not.toBeNull();
  // Gives work scheduled for idle time a chance to run; otherwise the next check could pass merely
  // because it came too early.
  await new Promise((resolve) => requestIdleCallback(resolve));
  expect(loadSlowRoute).not.toHaveBeenCalled();

  await userEvent.keyboard('{Shift}');
  await expect.poll(() => loadSlowRoute).toHaveBeenCalled();
});

test('a shortcut pressed while a screen is loading reaches that screen', async () => {
  await renderApplication(RECORDS);
  // Alt+1 opens the slow screen and Alt+N follows while its code is still pending.
  await userEvent.keyboard('{Alt>}1n{/Alt}');
  await expect.poll(getActiveRow).toBe('Slow');

  finishLoading(SlowRoute);
  await expect.element(page.getByRole('heading', { name: 'Slow screen, adding' })).toBeVisible();
});

test("a screen's deep link opens it from another screen", async () => {
  const { desktop } = await renderApplication(RECORDS);
  desktop.broadcast(DesktopIpcAction.DEEP_LINK, new Map([['action', 'openmyday']]));
  await expect.poll(getActiveRow).toBe('Slow');
});

test('on a screen that shows no tasks, only its own sidebar row is active', async () => {
  await renderApplication(RECORDS);
  await page.getByRole('link', { name: 'Notes' }).click();
  await expect.element(page.getByRole('heading', { name: 'Notes' })).toBeVisible();
  expect(getActiveRow()).toBe('Notes');

  await userEvent.keyboard('{Alt>}3{/Alt}');
  await expect.poll(getActiveRow).toBe('All my tasks');
});

test('sidebar rows follow the order of the screens, and help rows the order of the shortcut table', async () => {
  await renderApplication(RECORDS);
  const getTexts = (role: string) => screen.getAllByRole(role).map(({ textContent }) => textContent);
  expect(getTexts('link').slice(0, 3)).toEqual(['Slow', 'Next 7 days', 'All my tasks']);

  await userEvent.keyboard('{Control>}/{/Control}');
  await expect.element(page.getByRole('dialog', { name: 'Keyboard Shortcuts' })).toBeVisible();
  expect(getTexts('rowheader').slice(0, 6)).toEqual([
    'My day',
    'Next 7 Days',
    'All My Tasks',
    'Add a new list',
    'Search',
    'Clear completed tasks',
  ]);
});

test('opening a screen whose code fails to load shows the crash page', async () => {
  await renderApplication(RECORDS);
  // The broken screen has no sidebar row, so its shortcut is the way in.
  await userEvent.keyboard('{Alt>}4{/Alt}');
  await expect.element(page.getByText(/something went wrong/)).toBeVisible();
});
