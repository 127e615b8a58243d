/*
 * Checks sidebar rows in a real browser: when a row's dropdown opens and closes, where the focus
 * goes, how an active row scrolls into view, and how rows are reordered. The tests render into a
 * small scrollable list with a text field before it, which gives pointer and focus a neutral
 * starting place. Dropdown tests share one setup function and reordering tests another. Tests that
 * depend on hover delays replace the timers, so that waiting times are exact.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import type { ReactNode } from 'react';
import { MemoryRouter } from 'react-router';
import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { I18nProvider } from '../../../i18n/I18nProvider';
import { englishLocaleData } from '../../../i18n/locale/englishLocaleData';
import { KeyboardShortcutsContext } from '../../kit/keys/KeyboardShortcutsContext';
import { KeyboardShortcutsRegistry } from '../../kit/keys/KeyboardShortcutsRegistry';
import { DropdownMenu } from '../../kit/menus/dropdown/DropdownMenu';
import { AppSidebarGroupsItemsDraggable, AppSidebarSortableListItem } from './AppSidebarGroupsItemsDraggable';
import { AppSidebarListItem } from './AppSidebarListItem';
import '../../kit/tokens.css';
import '../../kit/base.css';

/**
 * Created once for the file, since it is bound to the window that the tests share.
 */
const registry = KeyboardShortcutsRegistry.create(window);

/**
 * The fixed height makes ten rows overflow, which the scrolling test needs. There is no `nav`
 * around the rows, so collision detection in the draggable group finds no sidebar bounds and
 * simply takes the closest row.
 */
function Sidebar({ children }: { children: ReactNode }) {
  return (
    <I18nProvider {...englishLocaleData}>
      <KeyboardShortcutsContext value={registry}>
        <MemoryRouter>
          <input aria-label="Title" />
          <ul style={{ width: 200, height: 180, overflow: 'auto' }}>{children}</ul>
        </MemoryRouter>
      </KeyboardShortcutsContext>
    </I18nProvider>
  );
}

const row = { icon: null, isActive: false };
const button = (name: string) => page.getByRole('button', { name });
const link = (name: string) => page.getByRole('link', { name });
const field = page.getByRole('textbox');

afterEach(cleanup);

/**
 * Renders a row with a two-item dropdown above a plain row and returns the mock that receives the
 * name of a chosen item. Pass a mock to observe clicks on the plain row.
 */
async function renderDropdownRow(onOpenNext = vi.fn()) {
  const onChoose = vi.fn();
  const items = ['Overdue', 'By person'].map((name) => (
    <DropdownMenu.Item key={name} onClick={() => onChoose(name)}>
      {name}
    </DropdownMenu.Item>
  ));
  render(
    <>
      <AppSidebarListItem {...row} title="Views" tooltipContent={items} />
      <AppSidebarListItem {...row} title="Next row" onClick={onOpenNext} />
    </>,
    { wrapper: Sidebar },
  );
  // Puts the pointer outside the rows and the focus right before them, so that a single Tab
  // reaches the "Views" row.
  await field.click();
  return onChoose;
}

test('the dropdown stays open while the row or the dropdown is hovered and leaves the focus alone', async () => {
  await renderDropdownRow();
  // Gives the focus to the other row first. If hovering moved the focus, the later assertion would
  // notice.
  await button('Next row').click();
  await button('Views').hover();
  await button('By person').hover();
  await expect.element(button('Views')).toHaveAttribute('aria-expanded', 'true');
  await expect.element(button('Next row')).toHaveFocus();
  await field.hover();
  await expect.element(button('By person')).not.toBeInTheDocument();
});

test('the dropdown opens for a pointer that comes and stays, but not for one that only crosses the row or rests where it appears', async () => {
  await renderDropdownRow();
  const views = button('Views').element();
  const item = views.closest('li') as Element;
  // Only the timeout functions are replaced. They are restored when the test finishes, even if it
  // fails, so later tests get real timers.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  // Simulates a pointer that enters the row. A `movementX` of 0 stands for a row that appears
  // under a resting pointer, so nothing has actually moved.
  const enter = (movementX: number) => {
    fireEvent.mouseEnter(item);
    fireEvent.mouseMove(item, { movementX });
  };
  // Leaves after 100 ms. The following second proves that the pending opening was cancelled and
  // not just late.
  enter(5);
  act(() => vi.advanceTimersByTime(100));
  fireEvent.pointerLeave(item);
  act(() => vi.advanceTimersByTime(1000));
  expect(views.ariaExpanded).toBe('false');
  enter(0);
  act(() => vi.advanceTimersByTime(1000));
  expect(views.ariaExpanded).toBe('false');
  enter(5);
  act(() => vi.advanceTimersByTime(1000));
  expect(views.ariaExpanded).toBe('true');
});

test('the dropdown waits for a pointer that crosses the next row on its way, but not for one that stays there', async () => {
  await renderDropdownRow();
  await button('Views').hover({ position: { x: 20, y: 10 } });
  await expect.element(button('By person')).toBeVisible();
  // Both rectangles are measured while the dropdown is visible, because the path below is
  // calculated from them.
  const target = button('By person').element().getBoundingClientRect();
  const next = button('Next row').element().getBoundingClientRect();
  // A point just inside the next row, 30 px from its left edge and 2 px below its top.
  const over = { x: next.left + 30, y: next.top + 2 };
  // With real timers, a busy machine could take longer for a step than the pointer may pause.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  const views = button('Views').element();
  fireEvent.pointerLeave(views.closest('li') as Element, { clientX: over.x, clientY: over.y });
  // Ten steps of 60 ms make 600 ms in all. Each covers a tenth of the way: step 5 is halfway, and
  // step 10 is the top left corner of "By person". The moves are dispatched on the body, so no row
  // or item receives an enter event from them.
  for (let step = 1; step <= 10; step++) {
    act(() => vi.advanceTimersByTime(60));
    const clientX = over.x + ((target.left - over.x) * step) / 10;
    const clientY = over.y + ((target.top - over.y) * step) / 10;
    fireEvent.pointerMove(document.body, { clientX, clientY });
  }
  expect(views.ariaExpanded).toBe('true');
  // No further movement arrives during this second, so the pointer counts as staying and the
  // dropdown closes.
  act(() => vi.advanceTimersByTime(1000));
  expect(views.ariaExpanded).toBe('false');
});

test('a click elsewhere only closes a dropdown that was opened by a click, but acts beside a hovered one', async () => {
  const onOpenNext = vi.fn();
  await renderDropdownRow(onOpenNext);
  await button('Views').click();
  await button('Next row').hover();
  await button('Next row').click();
  await expect.element(button('By person')).not.toBeInTheDocument();
  // The first click on the next row is spent on closing the dropdown. The call count at the end
  // covers the whole test, so it also confirms that this click never got through.
  expect(onOpenNext).not.toHaveBeenCalled();

  await button('Views').hover();
  await expect.element(button('By person')).toBeVisible();
  await button('Next row').click();
  expect(onOpenNext).toHaveBeenCalledOnce();
});

test('a double click on a dropdown item chooses the item once and closes the dropdown', async () => {
  const onChoose = await renderDropdownRow();
  await button('Views').hover();
  await button('By person').dblClick();
  await expect.element(button('By person')).not.toBeInTheDocument();
  // Compares the full list of calls, so a second choice from the second click would fail the test.
  expect(onChoose.mock.calls).toEqual([['By person']]);
});

test.each([
  ['{Enter}', '{Escape}'],
  ['{ArrowRight}', '{ArrowLeft}'],
])('%s moves the focus into the dropdown and %s returns it to the row', async (open, close) => {
  const onChoose = await renderDropdownRow();
  // Tab leads from the text field to the "Views" row, and the tested key then opens its dropdown.
  await userEvent.keyboard(`{Tab}${open}`);
  await expect.element(button('Overdue')).toHaveFocus();
  await userEvent.keyboard(close);
  await expect.element(button('Views')).toHaveFocus();

  // Reopen while the first dropdown is still fading out.
  await userEvent.keyboard(open);
  await expect.element(button('Overdue')).toHaveFocus();
  // Starts on "Overdue", so one step down selects "By person". Choosing an item also has to bring
  // the focus back to the row.
  await userEvent.keyboard('{ArrowDown}{Enter}');
  expect(onChoose.mock.calls).toEqual([['By person']]);
  await expect.element(button('Views')).toHaveFocus();
});

test('tabbing past the last dropdown item closes the dropdown and focuses the next row', async () => {
  await renderDropdownRow();
  await userEvent.keyboard('{Tab}{Enter}');
  await expect.element(button('Overdue')).toHaveFocus();
  // The first Tab reaches "By person", the last item. The second leaves the dropdown.
  await userEvent.keyboard('{Tab}{Tab}');
  await expect.element(button('Next row')).toHaveFocus();
  await expect.element(button('Overdue')).not.toBeInTheDocument();
});

test('a row that opts in scrolls into view when it becomes active', async () => {
  const rows = (active: string) =>
    [...'abcdefghij'].map((title) => (
      <AppSidebarListItem
        {...row}
        key={title}
        href="/"
        title={title}
        isActive={title === active}
        shouldScrollIntoViewOnActive
      />
    ));
  const { rerender } = render(rows('a'), { wrapper: Sidebar });
  await expect.element(link('j')).not.toBeInViewport();
  // Renders the same rows again with only the active one changed, so the scrolling comes from that
  // change and not from mounting. A ratio of 1 requires the whole row to be visible.
  rerender(rows('j'));
  await expect.element(link('j')).toBeInViewport({ ratio: 1 });
});

/**
 * Renders three sortable rows and returns an array that gains one string per reported move, such
 * as "bca".
 */
function renderSortableRows() {
  // Two members who create a board at the same moment produce equal positions.
  const items = [
    { id: 'a', name: 'Allotment', position: '8000' },
    { id: 'b', name: 'Books', position: '8000' },
    { id: 'c', name: 'Clay', position: 'a000' },
  ];
  const orders: string[] = [];
  const recordOrder = (edits: readonly { id: string; value: string }[]) => {
    // Applies the edits to the original positions, and a row without an edit keeps its own. Since
    // `items` never changes, each move is judged from the order a, b, c.
    const changed = items.map(({ id, position }) => ({
      id,
      position: edits.find((edit) => edit.id === id)?.value ?? position,
    }));
    // Positions are compared as strings, so "8000" comes before "a000" because digits sort before
    // letters.
    changed.sort((a, b) => (a.position < b.position ? -1 : 1));
    orders.push(changed.map(({ id }) => id).join(''));
  };
  render(
    <AppSidebarGroupsItemsDraggable items={items} onReposition={recordOrder}>
      {items.map(({ id }) => (
        <AppSidebarSortableListItem {...row} key={id} id={id} href={`/${id}`} title={id} />
      ))}
    </AppSidebarGroupsItemsDraggable>,
    { wrapper: Sidebar },
  );
  return orders;
}

// A dropped row takes the place of its target. Moving a to index 2 leaves b and c before it,
// giving "bca". Moving c to index 0 gives "cab".
test.each([
  ['a', 'c', 'bca'],
  ['c', 'a', 'cab'],
])('dropping %s on %s results in the order %s', async (dragged, target, expected) => {
  const orders = renderSortableRows();
  await link(dragged).dropTo(link(target), { steps: 5 });
  expect(orders).toEqual([expected]);
});

// Alt+Down moves a from index 0 to 1, announced as place 2 because users count from one. Moving c
// up puts it between a and b, whose equal positions leave no gap, so a neighbour needs a new
// position too. For the last two cases the index would be -1 or 3, where no record exists, so
// nothing is reported.
test.each([
  ['a', 'ArrowDown', ['bac'], 'Allotment: 2'],
  ['c', 'ArrowUp', ['acb'], 'Clay: 2'],
  ['a', 'ArrowUp', [], null],
  ['c', 'ArrowDown', [], null],
])('row %s with Alt+%s reports the orders %j and announces %s', async (name, key, expected, announcement) => {
  const orders = renderSortableRows();
  screen.getByRole('link', { name }).focus();
  await userEvent.keyboard(`{Alt>}{${key}}{/Alt}`);
  expect(orders).toEqual(expected);
  if (announcement) await screen.findByText(announcement);
});
