import { screen } from '@testing-library/react';
import { vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import type { TestRecords } from './createStoreWrapper';
import { createEmptyResponse, renderApplication } from './renderApplication';
// Imported up front, so that loading them doesn't count towards the first test's time limit.
import '../../src/pages/screens/boards/BoardRoute';
import '../../src/pages/screens/tasks/taskRoutes';
import '../../src/pages/shell/app/AppUserLoggedIn';

/** Returns the body of the response, or a `Response` for any other status than 200. */
type Route = (query: URLSearchParams) => unknown;

export const refuse = () => new Response('{}', { status: 500 });

/** Clicks a button inside an element that matches the selector, whatever else on the page has its name. */
async function clickInside(selector: string, name: string): Promise<void> {
  const find = () => screen.queryAllByRole('button', { name }).find((element) => element.closest(selector));
  await userEvent.click(await vi.waitUntil(find, { timeout: 90_000 }));
}

export const clickMenuItem = (name: string) => clickInside('.DropdownMenu', name);

/** Opens the "More options" menu of the view's toolbar and clicks one of its items. */
export async function chooseMoreOption(name: string): Promise<void> {
  await clickInside('.TasksToolBar', 'More options');
  await clickMenuItem(name);
}

/**
 * Renders the whole page and opens the view whose sidebar row starts with `viewName`. A test sets
 * `routes[path]` to control a response; all other requests succeed with an empty object or list.
 */
export async function renderWithService(records: TestRecords, viewName: string) {
  const { fetch, sync, desktop, dismissToasts } = await renderApplication(records);
  const routes: Record<string, Route> = {};
  const requests: { path: string; body: unknown }[] = [];
  fetch.mockImplementation(async (input, init) => {
    const { pathname: path, searchParams } = new URL(String(input));
    requests.push({ path, body: typeof init?.body === 'string' ? JSON.parse(init.body) : searchParams });
    const response = (await routes[path]?.(searchParams)) ?? createEmptyResponse(path);
    return response instanceof Response ? response : Response.json(response);
  });
  await page
    .getByRole('link', { name: new RegExp(`^${viewName}`) })
    .first()
    .click();
  await screen.findByRole('heading', { level: 1, name: viewName });
  return {
    desktop,
    routes,
    dismissToasts,
    read: () => sync.read(),
    /** Returns the bodies of the requests to a path, or their queries if they had no body. */
    getRequests: (path: string) =>
      requests.filter((request) => request.path === path).map(({ body }) => body),
  };
}
