/*
 * Tests `DropdownMenu` in a real browser, because placement, scrolling, focus and pointer paths
 * need real layout and input. Most tests render `Page`, open its menu through the "More" button
 * and wait for items by their accessible name. Tests about exact delays switch to fake timers once
 * the menu is on screen, and return to real ones before they wait for anything again.
 */
import '../../tokens.css';
import '../../base.css';
import { act, cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { useRef, useState } from 'react';
import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { I18nProvider } from '../../../../i18n/I18nProvider';
import { englishLocaleData } from '../../../../i18n/locale/englishLocaleData';
import { DropdownMenu, type DropdownMenuProps } from './DropdownMenu';

afterEach(cleanup);

/**
 * The box spans 400 to 500 across and 200 to 220 down; the expected positions in the placement
 * test are derived from it.
 */
const ANCHOR = { position: 'fixed', top: 200, left: 400, width: 100, height: 20 } as const;

interface PageProps extends Partial<DropdownMenuProps> {
  locale?: 'en' | 'ar';
}

/**
 * A button with a menu anchored to it. `menuProps` is spread last, so a test can replace even
 * `from`, and `children` replaces the default items: one enabled, one disabled and a sub-menu.
 */
function Page({ locale = 'en', children, ...menuProps }: PageProps) {
  const [isOpen, setIsOpen] = useState(false);
  const opener = useRef<HTMLButtonElement>(null);
  const choose = () => setIsOpen(false);
  return (
    <I18nProvider {...englishLocaleData} locale={locale}>
      <button ref={opener} type="button" style={ANCHOR} onClick={() => setIsOpen(!isOpen)}>
        More
      </button>
      <DropdownMenu from={opener} isVisible={isOpen} {...menuProps}>
        {children ?? (
          <>
            <DropdownMenu.Item onClick={choose}>Pin</DropdownMenu.Item>
            <DropdownMenu.Item disabled onClick={choose}>
              Share
            </DropdownMenu.Item>
            <DropdownMenu.SubMenu id="move" label="Move to">
              <DropdownMenu.Item onClick={choose}>Household</DropdownMenu.Item>
              <DropdownMenu.Item onClick={choose}>Allotment</DropdownMenu.Item>
            </DropdownMenu.SubMenu>
          </>
        )}
      </DropdownMenu>
    </I18nProvider>
  );
}

/**
 * Starts open and closes on the first choice, so the second click of a double click comes when the
 * menu is already closing.
 */
function ClosingMenu({ onChoose }: { onChoose: () => void }) {
  const [isOpen, setIsOpen] = useState(true);
  const choose = () => {
    onChoose();
    setIsOpen(false);
  };
  return (
    <DropdownMenu from={{ x: 0, y: 0 }} isVisible={isOpen}>
      <DropdownMenu.Item onClick={choose}>Duplicate</DropdownMenu.Item>
    </DropdownMenu>
  );
}

const open = () => userEvent.click(screen.getByText('More'));
/**
 * Retries until the item exists, so awaiting it also waits for the menu or sub-menu to open.
 */
const item = (name: string) => screen.findByRole('button', { name });
/**
 * The focus may arrive later than the item itself, hence the second wait.
 */
const expectFocus = async (name: string) => {
  const element = await item(name);
  await waitFor(() => expect(document.activeElement).toBe(element));
};

/**
 * Measures the menu only after its entry animation classes are gone, so that the box is the final
 * one.
 */
async function getMenuBox(): Promise<DOMRect> {
  await item('Pin');
  const menu = document.querySelector('.DropdownMenu') as HTMLElement;
  await waitFor(() => expect(menu.className).not.toMatch(/--animation-(pre|in)/));
  return menu.getBoundingClientRect();
}

// Typing starts with the focus on "Allotment". "PAI" is matched as one prefix, "pp" moves on to
// the second label with that letter, and "x" leaves the focus where it is.
test.each([
  ['the first letter', 'h', 'Household'],
  ['letters in any case', 'PAI', 'Painting'],
  ['a repeated letter', 'pp', 'Pottery'],
  ['a letter that no label begins with', 'x', 'Allotment'],
])('typing %s focuses the right item', async (_, letters, expected) => {
  // The emoji checks that a symbol before the first letter doesn't prevent a match.
  const names = ['Allotment', '🎨 Painting', 'Pottery', 'Household'];
  render(
    <Page>
      {names.map((name) => (
        <DropdownMenu.Item key={name} onClick={() => {}}>
          {name}
        </DropdownMenu.Item>
      ))}
    </Page>,
  );
  // Opening with the keyboard focuses the first item, which gives the typed letters a known
  // starting point.
  screen.getByText('More').focus();
  await userEvent.keyboard('{Enter}');
  await expectFocus('Allotment');
  await userEvent.keyboard(letters);
  expect(document.activeElement?.textContent).toContain(expected);
});

// The gap to the anchor is 2 pixels: below it the top is 220 + 2 = 222, beside it the left is 500
// + 2 = 502, and above it the bottom is 200 - 2 = 198. In Arabic "start" is the right edge, so the
// menu ends at 500, and "right-start" mirrors to the left side, ending at 400 - 2 = 398.
test.each([
  ['bottom-start', 'en', { left: 400, top: 222 }],
  ['bottom-start', 'ar', { right: 500, top: 222 }],
  ['right-start', 'en', { left: 502, top: 200 }],
  ['right-start', 'ar', { right: 398, top: 200 }],
  ['top-end', 'en', { right: 500, bottom: 198 }],
] as const)('position %s in locale "%s" places the menu at %o', async (position, locale, expected) => {
  render(<Page position={position} locale={locale} />);
  await open();
  await waitFor(async () => expect(await getMenuBox()).toMatchObject(expected));
});

test('can be anchored to a point, and flips when it does not fit in the window', async () => {
  // With an offset of 0 the menu's corner lies exactly on the point.
  const { rerender } = render(<Page from={{ x: 120, y: 300 }} offset={0} position="bottom-start" />);
  await open();
  expect(await getMenuBox()).toMatchObject({ left: 120, top: 300 });
  // Only 10 pixels remain below this point, so the menu opens upwards and its bottom edge lies on
  // the point.
  rerender(<Page from={{ x: 120, y: window.innerHeight - 10 }} offset={0} position="bottom-start" />);
  await waitFor(async () => expect((await getMenuBox()).bottom).toBe(window.innerHeight - 10));
});

test('the arrow keys move the focus through the items and into and out of a sub-menu', async () => {
  render(<Page />);
  screen.getByText('More').focus();
  await userEvent.keyboard('{Enter}');
  await expectFocus('Pin');
  // Skips "Share", which is disabled.
  await userEvent.keyboard('{ArrowDown}');
  await expectFocus('Move to');
  await userEvent.keyboard('{ArrowRight}');
  await expectFocus('Household');
  // Wraps from the first item of the sub-menu to its last.
  await userEvent.keyboard('{ArrowUp}');
  await expectFocus('Allotment');
  await userEvent.keyboard('{ArrowLeft}');
  await expectFocus('Move to');
  // ArrowDown wraps from the last item to "Pin". Enter chooses it, which closes the menu and
  // returns the focus to the opener.
  await userEvent.keyboard('{ArrowDown}{Enter}');
  await expectFocus('More');
});

test('the arrow keys also reach the controls of items that are not clickable themselves', async () => {
  render(
    <Page>
      <DropdownMenu.Item accessory={<button type="button">List</button>}>Sort by</DropdownMenu.Item>
      <DropdownMenu.Item onClick={() => {}}>Print</DropdownMenu.Item>
    </Page>,
  );
  screen.getByText('More').focus();
  await userEvent.keyboard('{Enter}');
  // The "Sort by" row has no `onClick`, so the button inside it is the stop for the arrow keys.
  await expectFocus('List');
  await userEvent.keyboard('{ArrowDown}');
  await expectFocus('Print');
  await userEvent.keyboard('{ArrowDown}');
  await expectFocus('List');
});

test('after a mouse click the arrow keys start with the first item', async () => {
  render(<Page />);
  await open();
  await item('Pin');
  // The first press must land on "Pin" itself, not on the item after it.
  await userEvent.keyboard('{ArrowDown}');
  await expectFocus('Pin');
});

test('a menu that is higher than the window scrolls to its last item', async () => {
  // Enough items to make the menu higher than the test window.
  const names = Array.from({ length: 60 }, (_, index) => `Tag ${index + 1}`);
  render(
    <Page position="bottom-start">
      {names.map((name) => (
        <DropdownMenu.Item key={name} onClick={() => {}}>
          {name}
        </DropdownMenu.Item>
      ))}
    </Page>,
  );
  await open();
  const last = await item('Tag 60');
  await userEvent.keyboard('{End}');
  expect(document.activeElement).toBe(last);
  // The focus moves at once, but the scrolling may take longer, so only the position is waited
  // for.
  await waitFor(() => expect(last.getBoundingClientRect().bottom).toBeLessThan(window.innerHeight));
});

test('the first check mark moves no label', async () => {
  // An empty `chosen` matches neither name, so the first render has no check mark.
  const renderMenu = (chosen: string) => (
    <DropdownMenu from={{ x: 0, y: 0 }} isVisible theme="modern">
      {['Move', 'Tag'].map((name) => (
        <DropdownMenu.Item key={name} selected={name === chosen} onClick={() => {}}>
          {name}
        </DropdownMenu.Item>
      ))}
      <DropdownMenu.SubMenu id="more" label="More" />
    </DropdownMenu>
  );
  const { rerender } = render(renderMenu(''));
  // `offsetLeft` is the layout position within the offset parent, which CSS transforms don't
  // change.
  const readLabels = () =>
    ['Move', 'Tag', 'More'].map((name) => (screen.getByText(name) as HTMLElement).offsetLeft);
  await item('Tag');
  const before = readLabels();
  rerender(renderMenu('Tag'));
  // Ensures the mark is really there before the labels are measured again.
  await waitFor(() => expect(document.querySelector('.lucide-check')).not.toBeNull());
  expect(readLabels()).toEqual(before);
  // One distinct value means that the labels line up, including that of the sub-menu, which can't
  // be selected.
  expect(new Set(before).size).toBe(1);
});

test('opening the menu does not take the focus from a text field', async () => {
  const menu = (isVisible: boolean) => (
    <>
      <input aria-label="Comment" />
      <DropdownMenu from={{ x: 0, y: 0 }} isVisible={isVisible}>
        <DropdownMenu.Item onClick={() => {}}>Ilse</DropdownMenu.Item>
      </DropdownMenu>
    </>
  );
  // Rendered closed first, so the field has the focus before the menu opens.
  const { rerender } = render(menu(false));
  const field = screen.getByLabelText('Comment');
  field.focus();
  rerender(menu(true));
  await item('Ilse');
  expect(document.activeElement).toBe(field);
});

test('a sub-menu opens after hovering its item and closes after hovering another item', async () => {
  render(<Page />);
  await open();
  fireEvent.mouseEnter(await item('Move to'));
  // Hovering opens the sub-menu only after a delay, so nothing may be there yet.
  expect(screen.queryByText('Household')).toBeNull();
  await item('Household');
  await userEvent.hover(await item('Pin'));
  await waitFor(() => expect(screen.queryByText('Household')).toBeNull());
});

test.each(['en', 'ar'] as const)(
  'in locale "%s", a sub-menu waits for a pointer that crosses other items on its way, but not for one that stays there',
  async (locale) => {
    render(
      <Page locale={locale}>
        {['Move to', 'Copy to', 'Sort by'].map((label) => (
          <DropdownMenu.SubMenu key={label} id={label} label={label}>
            {['first', 'second', 'third'].map((place) => (
              <DropdownMenu.Item key={place} onClick={() => {}}>
                {label} {place}
              </DropdownMenu.Item>
            ))}
          </DropdownMenu.SubMenu>
        ))}
      </Page>,
    );
    await open();
    // A click opens the first sub-menu, so the pointer has somewhere to travel to.
    await userEvent.click(await item('Move to'));
    // The third item lies lower than its parent row, so the way to it leads across "Copy to".
    const target = (await item('Move to third')).getBoundingClientRect();
    const crossed = await item('Copy to');
    const { left, right, top } = crossed.getBoundingClientRect();
    // Aims at the edge nearest the main menu: the left one in English, the right one in Arabic,
    // where the sub-menu opens on the other side.
    const end = { x: locale === 'ar' ? target.right : target.left, y: target.top };
    const start = { x: (left + right) / 2, y: top + 2 };
    // `share` is the part of the way covered: 0 is the start, 0.5 halfway and 1 the target. Each
    // event goes to the crossed item, whatever its coordinates.
    const send = (type: string, share: number) => {
      const clientX = start.x + (end.x - start.x) * share;
      const clientY = start.y + (end.y - start.y) * share;
      crossed.dispatchEvent(new PointerEvent(type, { clientX, clientY, bubbles: true }));
    };
    // With real timers, a busy machine could take longer for a step than the pointer may pause.
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    // Restores the real timers even if an assertion fails before the call below.
    onTestFinished(() => void vi.useRealTimers());
    // React derives its mouse enter event from `mouseover`, so this counts as entering the item.
    send('mouseover', 0);
    // Ten steps of 50 ms take the pointer to the target in 500 ms, without a longer pause on the
    // way.
    for (let step = 1; step <= 10; step++) {
      act(() => vi.advanceTimersByTime(50));
      send('pointermove', step / 10);
    }
    expect(screen.queryByText('Copy to third')).toBeNull();
    // No more movement for a second: the pointer now rests, so the crossed item's own sub-menu may
    // open.
    act(() => vi.advanceTimersByTime(1000));
    // `item` polls with timers, so it needs the real ones.
    vi.useRealTimers();
    await item('Copy to third');
  },
);

test('a double click activates an item only once, and nothing below the menu', async () => {
  const onChoose = vi.fn();
  const onClickBelow = vi.fn();
  // The button fills the window behind the menu and would catch a click that comes through once
  // the menu has closed.
  render(
    <>
      <button type="button" style={{ position: 'fixed', inset: 0 }} onClick={onClickBelow} />
      <ClosingMenu onChoose={onChoose} />
    </>,
  );
  await userEvent.dblClick(await item('Duplicate'));
  expect(onChoose).toHaveBeenCalledOnce();
  expect(onClickBelow).not.toHaveBeenCalled();
});

test('stays open for animationDelay, then fades out and calls onLeave', async () => {
  const onLeave = vi.fn();
  const menu = (isVisible: boolean, delay: number) => (
    <DropdownMenu from={{ x: 0, y: 0 }} isVisible={isVisible} animationDelay={delay} onLeave={onLeave}>
      <DropdownMenu.Item onClick={() => {}}>Pin</DropdownMenu.Item>
    </DropdownMenu>
  );
  const { rerender } = render(menu(true, 60_000));
  // True once the element around the item has the class of the exit animation.
  const isLeaving = () => screen.getByText('Pin').closest('.Tooltip2--animation-out') !== null;
  // Installed before the menu is hidden, so that the delay runs on the fake clock.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  rerender(menu(false, 60_000));
  // One millisecond short of the delay the menu must still be fully open; the next one completes
  // 60,000 and starts the exit.
  act(() => vi.advanceTimersByTime(59_999));
  expect(isLeaving()).toBe(false);
  act(() => vi.advanceTimersByTime(1));
  expect(isLeaving()).toBe(true);
  // The fade-out is left to run in real time, and `onLeave` is expected once, with the item gone
  // from the page.
  vi.useRealTimers();
  await waitFor(() => expect(onLeave).toHaveBeenCalledOnce());
  expect(screen.queryByText('Pin')).toBeNull();
});
