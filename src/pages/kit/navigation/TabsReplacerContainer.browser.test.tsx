/*
 * Runs the tab container in a real browser, since the tests measure positions, heights and focus
 * while CSS and animations are at work. `tabs` builds the same three tabs for each render, and a
 * rerender with another `active` starts a slide. The tests look at the state right after that,
 * then wait for or finish the animations.
 */
import '../tokens.css';
import '../base.css';
import { cleanup, render, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { TextField } from '../fields/TextField';
import { TabsReplacerContainer } from './TabsReplacerContainer';
import { TabsTab } from './TabsTab';

afterEach(cleanup);

/**
 * The heights differ so that a measured height tells which tab the container follows. The order of
 * the keys is the order of the tabs.
 */
const HEIGHTS = { name: 100, members: 300, done: 50 };

/**
 * The fixed width makes one place in the strip 400 pixels. Each field has `autoFocus`, so the
 * focus shows which tab's content was mounted last.
 */
const tabs = (active: keyof typeof HEIGHTS) => (
  <div style={{ inlineSize: 400 }}>
    <TabsReplacerContainer active={active}>
      {Object.entries(HEIGHTS).map(([label, blockSize]) => (
        <TabsTab
          key={label}
          label={label}
          render={() => (
            <section style={{ blockSize }}>
              {label}
              <TextField placeholder={`Field of ${label}`} autoFocus />
            </section>
          )}
        />
      ))}
    </TabsReplacerContainer>
  </div>
);

const container = () => document.querySelector('.TabsReplacerContainer') as HTMLElement;
const left = (text: string) => screen.getByText(text).getBoundingClientRect().left;

test('slides between tabs, animates its height and ends on the last selected tab', async () => {
  const { rerender } = render(tabs('name'));
  expect(container().offsetHeight).toBe(100);
  const initialLeft = left('name');

  rerender(tabs('members'));
  // The new tab starts one full width to the right, and the height still has its old value.
  expect(Math.round(left('members') - initialLeft)).toBe(400);
  expect(container().offsetHeight).toBe(100);
  for (const animation of document.getAnimations()) {
    // Moves each animation to the middle of its running time, so that the test need not wait for
    // it.
    animation.currentTime = Number(animation.effect?.getComputedTiming().endTime) / 2;
  }
  // Less than half of the 400 pixels is left at half time, so the slide is faster at first.
  expect(left('members') - initialLeft).toBeLessThan(200);

  const reached = left('members') - initialLeft;
  rerender(tabs('done'));
  // The interrupted slide must go on from where it was. The range leaves 50 pixels for movement
  // since the measurement and 1 for rounding, but a jump back to the start would fail.
  expect(left('members') - initialLeft).toBeGreaterThan(reached - 50);
  expect(left('members') - initialLeft).toBeLessThan(reached + 1);
  expect(document.activeElement).toBe(screen.getByPlaceholderText('Field of done'));

  await waitFor(() => expect(screen.queryByText('members')).toBeNull());
  expect(screen.queryByText('name')).toBeNull();
  expect(left('done')).toBe(initialLeft);
  expect(container().offsetHeight).toBe(50);
});

test('going back from a field in a dialog focuses the field of the tab that returns', async () => {
  const dialog = (active: keyof typeof HEIGHTS) => <div role="dialog">{tabs(active)}</div>;
  const { rerender } = render(dialog('name'));
  // The second round returns to a tab that was removed after the first slide, so its field mounts
  // again and can take the focus.
  for (const active of ['members', 'name'] as const) {
    rerender(dialog(active));
    await waitFor(() => expect(container().className).not.toContain('isSliding'));
    expect(document.activeElement).toBe(screen.getByPlaceholderText(`Field of ${active}`));
  }
});

test('the tab that leaves starts at its place and is never seen at its full height', () => {
  const { rerender } = render(tabs('members'));
  const initialLeft = left('members');
  rerender(tabs('name'));
  // A scroll bar appears.
  (container().parentElement as HTMLElement).style.inlineSize = '380px';
  // The leaving tab must not shift, although its container has just become 20 pixels narrower.
  expect(left('members')).toBeCloseTo(initialLeft);

  // The finished slide has no effect any more, and React removes the tab only some frames later.
  for (const animation of document.getAnimations()) animation.finish();
  // 100 is the height of the new tab; the leaving one, still in the document, would give 300.
  expect(container().offsetHeight).toBe(100);
});

test('switching to a tab and straight back ends on the first tab', async () => {
  const { rerender } = render(tabs('name'));
  rerender(tabs('members'));
  // The first tab returns before it has slid out. It keeps its place but gets a new key, so its
  // field mounts anew and takes the focus.
  rerender(tabs('name'));
  await waitFor(() => expect(screen.queryByText('members')).toBeNull());
  expect(container().offsetHeight).toBe(100);
  expect(document.activeElement).toBe(screen.getByPlaceholderText('Field of name'));
});

test('a tab further away slides in right behind the previous one', () => {
  const { rerender } = render(tabs('name'));
  const initialLeft = left('name');
  rerender(tabs('done'));
  // The last tab is two steps away in the list but gets the place next to the first, so it starts
  // at 400 pixels, not 800.
  expect(Math.round(left('done') - initialLeft)).toBe(400);
  expect(Math.round(left('name') - initialLeft)).toBe(0);
});
