/*
 * Checks in a real browser where the focus goes when dialogs open, change, load late, stack and
 * close. `Page` puts a button on either side of the lock, so that there is something outside to
 * escape to. Most focus checks poll, because the lock may move the focus some time after a render;
 * checks without polling demand that it has already moved.
 */
import '../tokens.css';
import '../base.css';
import { cleanup, render, screen } from '@testing-library/react';
import type { ReactNode } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { BackdropModal } from '../modals/BackdropModal';
import { Portal } from '../overlays/Portal';
import { FocusLockCombination } from './FocusLockCombination';

afterEach(cleanup);

const button = (name: string) => screen.getByRole('button', { name });
/**
 * Radio buttons have no text content, so `||` goes on to their label.
 */
const getFocused = () => document.activeElement?.textContent || document.activeElement?.ariaLabel;

function Page({ children }: { children: ReactNode }) {
  return (
    <>
      <button type="button">Before</button>
      <FocusLockCombination>{children}</FocusLockCombination>
      <button type="button">After</button>
    </>
  );
}

/**
 * The letter is the key, so a letter that is in both lists keeps its element, and with it the
 * focus, over a rerender. Letters must not repeat within a list.
 */
const createButtons = (names: string) =>
  names.split('').map((name) => (
    <button key={name} type="button">
      {name}
    </button>
  ));

test('Tab goes round the dialog like the browser does, through a frame and past unchecked options', async () => {
  render(
    <Page>
      <input type="radio" name="size" aria-label="Small" />
      <input type="radio" name="size" aria-label="Large" defaultChecked />
      <iframe title="Frame" srcDoc="<button>In the frame</button>" />
      <button type="button">Save</button>
      <button type="button" disabled>
        Delete
      </button>
    </Page>,
  );
  await expect.poll(getFocused).toBe('Large');
  const frame = screen.getByTitle<HTMLIFrameElement>('Frame');
  // The frame loads on its own, and Tab can only stop at its button once that exists.
  await expect.poll(() => frame.contentDocument?.querySelector('button')).toBeTruthy();
  const visited = [getFocused()];
  for (const key of ['{Tab}', '{Tab}', '{Tab}', '{Tab}', '{Shift>}{Tab}{/Shift}', '{Shift>}{Tab}{/Shift}']) {
    await userEvent.keyboard(key);
    // While a button inside the frame has the focus, the active element of this document is the
    // frame itself.
    visited.push(document.activeElement instanceof HTMLIFrameElement ? 'frame' : getFocused());
  }
  // Four steps forward pass the end once, from 'Save' to 'Large', and two steps back pass the
  // start, from 'Large' to 'Save'. 'Small' and the disabled button never appear.
  expect(visited).toEqual(['Large', 'frame', 'Save', 'Large', 'frame', 'Large', 'Save']);
});

// When the focused button goes, the focus moves to the next one that remains, or to the previous
// one if it was the last. If none remains, it starts at the first.
test.each([
  ['abcd', 'b', 'acd', 'c'],
  ['abcd', 'd', 'abc', 'c'],
  ['abcd', 'b', 'xy', 'x'],
  ['', null, 'ab', 'a'], // the content has loaded late
])(
  'in "%s", the focus is on %s: after a change to "%s" it is on %s',
  async (before, focused, after, expected) => {
    const { rerender } = render(<Page>{createButtons(before)}</Page>);
    if (focused) button(focused).focus();
    rerender(<Page>{createButtons(after)}</Page>);
    await expect.poll(getFocused).toBe(expected);
  },
);

test('a dialog that is still loading keeps the focus off its close button, and then moves it to the content', async () => {
  const onClose = vi.fn();
  const dialog = (content: ReactNode) => (
    <Page>
      <button type="button" className="CloseButton" onClick={onClose}>
        Close
      </button>
      {content}
    </Page>
  );
  const { rerender } = render(dialog(null));
  // `contains` is also true for the button itself, so only the keys below prove that the button
  // does not have the focus: Space or Enter would press it.
  await expect.poll(() => document.activeElement?.contains(button('Close'))).toBe(true);
  await userEvent.keyboard(' {Enter}');
  expect(onClose).not.toHaveBeenCalled();
  rerender(dialog(createButtons('ab')));
  await expect.poll(getFocused).toBe('a');
});

test('a dialog that begins with a text field takes the focus itself, and Tab leads to the field', async () => {
  render(
    <Page>
      <textarea aria-label="Title" defaultValue="Glaze" />
      <button type="button">Save</button>
    </Page>,
  );
  const title = screen.getByRole<HTMLTextAreaElement>('textbox');
  await expect.poll(() => document.activeElement).toBe(title.parentElement);
  // These keys must go nowhere; if the field had the focus, they would change 'Glaze'.
  await userEvent.keyboard('s{Enter}');
  expect(title.value).toBe('Glaze');
  await userEvent.keyboard('{Tab}');
  expect(document.activeElement).toBe(title);
});

test('a dialog without controls takes the focus from the field behind it, so that Escape closes the dialog', async () => {
  const onClose = vi.fn();
  // The field stops its key events from bubbling, so an Escape pressed there would not reach a
  // handler further up.
  const page = (isVisible: boolean) => (
    <>
      <input onKeyDown={(event) => event.stopPropagation()} />
      <BackdropModal isVisible={isVisible} onClose={onClose}>
        There is nothing to choose
      </BackdropModal>
    </>
  );
  const { rerender } = render(page(false));
  const field = screen.getByRole<HTMLInputElement>('textbox');
  field.focus();
  rerender(page(true));
  await expect.poll(() => document.activeElement).not.toBe(field);
  await userEvent.keyboard('a{Escape}');
  expect(field.value).toBe('');
  expect(onClose).toHaveBeenCalledOnce();
});

test('if a field is removed in mid-word, the rest of the word presses no button', async () => {
  const onClick = vi.fn();
  const page = (hasField: boolean) => (
    <Page>
      {hasField && <input data-autofocus />}
      <button type="button" onClick={onClick}>
        Delete
      </button>
    </Page>
  );
  const { rerender } = render(page(true));
  await userEvent.keyboard('Buy');
  rerender(page(false));
  // Gives the lock a frame in which it could wrongly focus the button. Polling would not help, as
  // nothing is supposed to change.
  await new Promise(requestAnimationFrame);
  await userEvent.keyboard(' milk{Enter}');
  expect(onClick).not.toHaveBeenCalled();
  expect(document.activeElement).toBe(document.body);
  // Escape is no part of a word, so after it the focus may move to the button again.
  await userEvent.keyboard('{Escape}');
  await expect.poll(getFocused).toBe('Delete');
});

test('the focus comes back from the page, but stays in a popup whose opener has disappeared', async () => {
  // This opener is never attached to the document, so the popup cannot be linked to the dialog
  // through its place in the page.
  const gone = document.createElement('button');
  render(
    <Page>
      {createButtons('ab')}
      <Portal getOpener={() => gone}>
        <button type="button">Popup</button>
      </Portal>
    </Page>,
  );
  button('b').focus();
  // The check follows without polling, so the lock has to take the focus back during this call.
  button('Before').focus();
  expect(getFocused()).toBe('b');
  button('Popup').focus();
  expect(getFocused()).toBe('Popup');
});

test('a dialog above another one holds the focus, and the lower one gets it back', async () => {
  const dialogs = (isUpperOpen: boolean) => (
    <BackdropModal isVisible>
      {createButtons('ab')}
      <BackdropModal isVisible={isUpperOpen}>{createButtons('xy')}</BackdropModal>
    </BackdropModal>
  );
  const { rerender } = render(dialogs(false));
  button('b').focus();
  rerender(dialogs(true));
  await expect.poll(getFocused).toBe('x');
  // 'x' is the first button, so going back wraps to 'y' and not to the lower dialog.
  await userEvent.keyboard('{Shift>}{Tab}{/Shift}');
  expect(getFocused()).toBe('y');
  button('a').focus();
  expect(getFocused()).toBe('y');
  // With the focus on no button when the upper dialog closes, the lower one can return to 'b' only
  // if that was remembered from before.
  (document.activeElement as HTMLElement).blur();
  rerender(dialogs(false));
  await expect.poll(getFocused).toBe('b');
});
