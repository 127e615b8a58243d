/*
 * Runs the quick-add bar in a real browser with a small stand-alone field in place of the task
 * field. `openBar` mounts it, opens it and returns a spy that collects the added texts. The tests
 * then type, click elsewhere, press Escape or unmount, and compare the spy's calls or what is
 * visible.
 */
import '../../kit/tokens.css';
import '../../kit/base.css';
import { cleanup, render } from '@testing-library/react';
import { range } from 'es-toolkit';
import { useRef, useState } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { createStoreWrapper } from '../../../../test/pages/createStoreWrapper';
import { LazyModule } from '../../kit/hooks/LazyModule';
import type { SmartTypeTextFieldHandle } from '../smartType/SmartTypeTextField';
import { type SmartTypeBar, SmartTypeMulticolumn } from './SmartTypeMulticolumn';
import { SmartTypeMulticolumnField } from './SmartTypeMulticolumnField';

// The locators below search the whole page, so a bar left over from one test would be found by the
// next.
afterEach(cleanup);

/** A minimal field with its own send button and toolbar, to test the bar without any task code. */
function NoteField({ bar, onAdd }: { bar: SmartTypeBar; onAdd: (text: string) => void }) {
  const editor = useRef<SmartTypeTextFieldHandle>(null);
  const [text, setText] = useState('');
  // Serves both Enter and the Send button. `onDeactivate` puts the bar back into its opening
  // state, which by default has no toolbar.
  const submit = (submitted: string) => {
    onAdd(submitted);
    editor.current?.clear(submitted);
    bar.onDeactivate();
  };
  return (
    <SmartTypeMulticolumnField
      bar={bar}
      editorRef={editor}
      placeholder="Note"
      maxLength={100}
      onChange={setText}
      onSubmit={submit}
      endAdornment={
        <button type="button" onClick={() => submit(text)}>
          Send
        </button>
      }
      toolbar={<button type="button">Colour</button>}
    />
  );
}

/**
 * Locators look up their element when used, so they can be defined before anything is rendered.
 */
const field = page.getByRole('textbox', { name: 'Note' });
const getButton = (name: string) => page.getByRole('button', { name });

async function openBar() {
  const { wrapper } = await createStoreWrapper({ user: [{ id: 'ada' }] });
  const onAdd = vi.fn();
  render(
    <>
      <p>Elsewhere</p>
      <SmartTypeMulticolumn
        fieldModule={new LazyModule(async () => ({ Field: NoteField }))}
        renderField={({ Field }, bar) => <Field bar={bar} onAdd={onAdd} />}
      />
    </>,
    { wrapper },
  );
  await getButton('Add Task').click();
  // The early field is labelled like the trigger, so a focused "Note" shows that the lazy field
  // has taken over.
  await expect.element(field).toHaveFocus();
  return onAdd;
}

test('another kind of field submits by Enter or by its own button, and can hide the toolbar again', async () => {
  const onAdd = await openBar();
  // "G" brings up the toolbar, Enter adds "Glaze" and hides it, and "F" brings it up again for the
  // check that follows.
  await userEvent.keyboard('Glaze{Enter}Fire');
  await expect.element(getButton('Colour')).toBeVisible();
  await getButton('Send').click();
  expect(onAdd.mock.calls).toEqual([['Glaze'], ['Fire']]);
  await expect.element(getButton('Colour')).not.toBeInTheDocument();
});

test('a click outside keeps typed text but hides the toolbar, and closes an empty bar', async () => {
  await openBar();
  await userEvent.keyboard('a');
  await expect.element(getButton('Colour')).toBeVisible();
  await page.getByText('Elsewhere').click();
  await expect.element(getButton('Colour')).not.toBeInTheDocument();
  await expect.element(field).toHaveTextContent('a');

  await field.click();
  // Deletes the single "a", so the next click outside meets an empty field and closes the bar.
  await userEvent.keyboard('{End}{Backspace}');
  await page.getByText('Elsewhere').click();
  await expect.element(getButton('Add Task')).toBeVisible();
});

test('Escape closes the bar even if it comes before the field that Enter has cleared is rendered', async () => {
  await openBar();
  await userEvent.keyboard('Glaze');
  // Dispatched by hand, so that only a few microtasks lie between the two keys.
  for (const key of ['Enter', 'Escape']) {
    document.activeElement?.dispatchEvent(
      new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true }),
    );
    // The editor clears its text in a microtask.
    for (const _ of range(10)) await null;
  }
  await expect.element(getButton('Add Task')).toHaveFocus();
});

test('what is being typed is added once when Velmo quits or the session ends', async () => {
  const onAdd = await openBar();
  await userEvent.keyboard('Glaze');
  // The first event adds the text and clears the editor; the second finds it empty and must add
  // nothing.
  for (const _ of [1, 2]) {
    dispatchEvent(new PageTransitionEvent('pagehide'));
    // The editor clears its text in a microtask.
    for (const _ of range(10)) await null;
  }
  expect(onAdd.mock.calls).toEqual([['Glaze']]);
});

test('typing on the button opens the field with what was typed', async () => {
  const onAdd = await openBar();
  await userEvent.keyboard('{Escape}');
  await expect.element(getButton('Add Task')).toHaveFocus();
  // "G" lands on the trigger, which stores it and opens the field; the remaining keys follow while
  // the bar is opening.
  await userEvent.keyboard('Glaze{Enter}');
  await expect.poll(() => onAdd.mock.calls).toEqual([['Glaze']]);
});

// Escape on a non-empty field rejects its text, so closing adds nothing. Typing "s" afterwards
// withdraws the rejection, and "Glazes" is added.
test.each([
  ['Glaze{Escape}', []],
  ['Glaze{Escape}s', [['Glazes']]],
])('when the field closes after %s, it adds %j', async (keys, added) => {
  const onAdd = await openBar();
  await userEvent.keyboard(keys);
  await expect.element(field).toHaveTextContent(/Glaze/);
  // Unmounting is the closing under test. The check follows without waiting, so the text has to be
  // added during the unmount.
  cleanup();
  expect(onAdd.mock.calls).toEqual(added);
});
