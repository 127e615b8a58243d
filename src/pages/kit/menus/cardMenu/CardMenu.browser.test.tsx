/*
 * Checks in a real browser, where layout and scrolling take place, that card menu pages don't jump
 * when they slide in or out. Each test changes the active tab by rendering again and compares the
 * bottom edge of a text before and after. Pages that slide away stay in the document for a while,
 * so the tests wait for their text to disappear.
 */
import '../../tokens.css';
import '../../base.css';
import { cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { CardMenu } from './CardMenu';
import { CardMenuBodyTab, CardMenuTab } from './CardMenuTab';

afterEach(cleanup);

/**
 * The box is 200 pixels high and the padding is 600, so the first and last pages must scroll.
 * "Support" lies at the end of its page and "News" at the beginning.
 */
const menu = (active: string) => (
  <div style={{ display: 'flex', flexDirection: 'column', blockSize: 200 }}>
    <CardMenu active={active}>
      <CardMenuTab label="main">
        <CardMenuBodyTab render={() => <p style={{ paddingBlockStart: 600 }}>Support</p>} />
      </CardMenuTab>
      <CardMenuTab label="support">
        <CardMenuBodyTab render={() => <p>Write to us</p>} />
      </CardMenuTab>
      <CardMenuTab label="news">
        <CardMenuBodyTab render={() => <p style={{ paddingBlockEnd: 600 }}>News</p>} />
      </CardMenuTab>
    </CardMenu>
  </div>
);
/**
 * Relative to the viewport, so it includes both the scroll position and any shift of the page.
 */
const bottom = (text: string) => screen.getByText(text).getBoundingClientRect().bottom;

/** Clicks an entry at the end of the first page, and returns where that was. */
async function openScrolled() {
  const { rerender } = render(menu('main'));
  const body = document.querySelector('.CardMenu__body') as HTMLElement;
  body.scrollTop = 350;
  await userEvent.click(screen.getByText('Support'));
  return { rerender, body, initial: bottom('Support') };
}

test('a scrolled page slides away from where it was', async () => {
  const { body, initial, rerender } = await openScrolled();
  rerender(menu('support'));
  // Precision 0 allows a difference of less than half a pixel.
  expect(bottom('Support')).toBeCloseTo(initial, 0);
  // The new page starts at its top, although the page that leaves is still shown as if scrolled.
  expect(body.scrollTop).toBe(0);
});

test('going back keeps a scrolled page in its place during and after the slide', async () => {
  const { body, initial, rerender } = await openScrolled();
  rerender(menu('support'));
  // The first page must be gone before the way back begins, so that its scroll position has to be
  // restored.
  await waitFor(() => expect(screen.queryByText('Support')).toBeNull());

  rerender(menu('main'));
  const places: number[] = [];
  // Measures once per frame until the other page is gone. The set then holds a single 0 if no
  // frame was off; with no frames at all it would be empty and the test would fail.
  while (screen.queryByText('Write to us')) {
    await new Promise(requestAnimationFrame);
    places.push(Math.round(bottom('Support') - initial));
  }
  expect(new Set(places)).toEqual(new Set([0]));
  expect(body.scrollTop).toBe(350);
});

test('a page that is left again while it slides in keeps its place', async () => {
  const { initial, rerender } = await openScrolled();
  rerender(menu('support'));
  rerender(menu('main'));
  // Fired synchronously, so that the page is left while it still slides in.
  fireEvent.click(screen.getByText('Support'));
  rerender(menu('support'));
  expect(bottom('Support')).toBeCloseTo(initial, 0);
  rerender(menu('main'));
  await waitFor(() => expect(screen.queryByText('Write to us')).toBeNull());
  expect(bottom('Support')).toBeCloseTo(initial, 0);
});

test('a page that begins at its top again also slides away from there', async () => {
  const { rerender } = render(menu('main'));
  const open = async (label: string, leftText: string) => {
    rerender(menu(label));
    await waitFor(() => expect(screen.queryByText(leftText)).toBeNull());
  };
  await open('news', 'Support');
  const body = document.querySelector('.CardMenu__body') as HTMLElement;
  // The browser sends the scroll event some time after `scrollTop` changes, so the test listens
  // first and waits for it before leaving the page.
  const scrolled = new Promise((resolve) => body.addEventListener('scroll', resolve, { once: true }));
  body.scrollTop = 100;
  await scrolled;
  await open('main', 'News');
  // On this second visit the page begins at its top, so the 100 pixels from the first visit must
  // not shift it when it leaves.
  await open('news', 'Support');
  const initial = bottom('News');
  rerender(menu('main'));
  expect(bottom('News')).toBeCloseTo(initial, 0);
});
