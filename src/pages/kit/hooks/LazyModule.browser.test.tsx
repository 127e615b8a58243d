/*
 * Checks in a real browser where keys go while a lazily loaded dialog isn't there yet.
 * `createSlowModule` returns a module whose import stays pending until the test calls
 * `finishLoading`, so a test can press keys at a known point of loading. `Page` loads that module
 * through `useLazyModule` and also owns a shortcut, which shows whether a key has leaked to the
 * page. The other route, `loadDialog` followed by `openModal`, has a test of its own. Renders of
 * `Dialog` are logged in `isOpenStates`, which is shared by the tests and not emptied between
 * them.
 */
import { cleanup, render } from '@testing-library/react';
import { type ReactNode, useMemo, useState } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { KeyboardShortcutsGlobal } from '../keys/KeyboardShortcutsGlobal';
import { useKeyboardShortcut } from '../keys/useKeyboardShortcut';
import { BackdropModal } from '../modals/BackdropModal';
import { ModalRoot } from '../modals/ModalRoot';
import { openModal } from '../modals/openModal';
import { LazyModule, useLazyModule } from './LazyModule';

// Without this, the next test would find several "Open" buttons and text fields.
afterEach(cleanup);

interface DialogProps {
  isOpen: boolean;
  onClose: () => void;
}

type SlowModule = LazyModule<(props: DialogProps) => ReactNode>;

/** What each render of the dialog was told. */
const isOpenStates: boolean[] = [];

function Dialog({ isOpen, onClose }: DialogProps) {
  isOpenStates.push(isOpen);
  return (
    <BackdropModal isVisible={isOpen} onClose={onClose}>
      {/* biome-ignore lint/a11y/noAutofocus: like the dialogs that ask for a name */}
      <input aria-label="Name" autoFocus />
    </BackdropModal>
  );
}

function Page({ module, onShortcut }: { module: SlowModule; onShortcut: () => void }) {
  const [isOpen, setIsOpen] = useState(false);
  const [shouldPreload, setShouldPreload] = useState(false);
  // `isOpen` is false at mount, so the hook treats the later change to true as an opening by the
  // user and holds the keys. `shouldPreload` alone starts the load without holding them.
  const LoadedDialog = useLazyModule(module, isOpen, shouldPreload);
  // The tests type text that starts with "m", so a key that isn't held back would run this
  // shortcut.
  const shortcut = useKeyboardShortcut('m', onShortcut);
  const shortcuts = useMemo(() => [shortcut], [shortcut]);
  return (
    <KeyboardShortcutsGlobal shortcuts={shortcuts}>
      <button type="button" onPointerEnter={() => setShouldPreload(true)} onClick={() => setIsOpen(true)}>
        Open
      </button>
      {LoadedDialog && <LoadedDialog isOpen={isOpen} onClose={() => setIsOpen(false)} />}
    </KeyboardShortcutsGlobal>
  );
}

function DialogPart({ module, ...props }: DialogProps & { module: SlowModule }) {
  // Here `isOpen` is already true at mount. The hook therefore holds the keys for this part only
  // if they are still being held for the dialog around it.
  const Part = useLazyModule(module, props.isOpen);
  return Part && <Part {...props} />;
}

function OpenedDialog(props: {
  Dialog: (props: DialogProps) => ReactNode;
  isVisible: boolean;
  onClose: () => void;
}) {
  return <props.Dialog isOpen={props.isVisible} onClose={props.onClose} />;
}

function createSlowModule(component: (props: DialogProps) => ReactNode = Dialog) {
  // The promise runs its executor at once, so this placeholder has been replaced by the time the
  // function returns.
  let finishLoading = () => {};
  const loading = new Promise<typeof component>((resolve) => {
    finishLoading = () => resolve(component);
  });
  return { module: new LazyModule(() => loading), finishLoading };
}

test('keys pressed while a dialog is loading reach the dialog and not the page beneath it', async () => {
  const onShortcut = vi.fn();
  const { module, finishLoading } = createSlowModule();
  render(<Page module={module} onShortcut={onShortcut} />);
  await userEvent.click(page.getByRole('button', { name: 'Open' }));
  // The import is still pending here, so the field that should receive these keys doesn't exist
  // yet.
  await userEvent.keyboard('my ');
  finishLoading();
  await expect.element(page.getByRole('textbox')).toHaveValue('my ');
  await userEvent.keyboard('list');
  await expect.element(page.getByRole('textbox')).toHaveValue('my list');
  expect(onShortcut).not.toHaveBeenCalled();
});

test('keys pressed while a part of a dialog is still loading reach the field in that part', async () => {
  const part = createSlowModule();
  const { module, finishLoading } = createSlowModule((props) => (
    <DialogPart {...props} module={part.module} />
  ));
  const onShortcut = vi.fn();
  render(<Page module={module} onShortcut={onShortcut} />);
  await userEvent.click(page.getByRole('button', { name: 'Open' }));
  await userEvent.keyboard('my ');
  // The spy still calls the real `load`. It is set before the outer dialog can render, so it sees
  // the first call.
  const load = vi.spyOn(part.module, 'load');
  finishLoading();
  // The part asks for its module only after the outer dialog has mounted. From here on, "list" is
  // typed while just the inner module is missing, which tests the handover from one hold to the
  // next.
  await expect.poll(() => load.mock.calls.length).toBe(1);
  await userEvent.keyboard('list');
  part.finishLoading();
  await expect.element(page.getByRole('textbox')).toHaveValue('my list');
  expect(onShortcut).not.toHaveBeenCalled();
});

test('keys pressed while `openModal` waits for its dialog reach the dialog', async () => {
  const onShortcut = vi.fn();
  const { module, finishLoading } = createSlowModule();
  render(
    <>
      <Page module={createSlowModule().module} onShortcut={onShortcut} />
      <button
        type="button"
        onClick={async () => void openModal(OpenedDialog, { Dialog: await module.loadDialog() })}
      >
        Connect
      </button>
      <ModalRoot />
    </>,
  );
  await userEvent.click(page.getByRole('button', { name: 'Connect' }));
  // `loadDialog` holds the keys from the click until an animation frame after the load, because
  // the modal is rendered only once its promise has resolved.
  await userEvent.keyboard('my list');
  finishLoading();
  await expect.element(page.getByRole('textbox')).toHaveValue('my list');
  expect(onShortcut).not.toHaveBeenCalled();
});

test('keys reach the page while a dialog is preloaded because the pointer is on its button', async () => {
  const onShortcut = vi.fn();
  // `finishLoading` isn't taken, so the module is still loading when "m" is pressed.
  const { module } = createSlowModule();
  const load = vi.spyOn(module, 'load');
  render(<Page module={module} onShortcut={onShortcut} />);
  await userEvent.hover(page.getByRole('button', { name: 'Open' }));
  // Hovering sets state and an effect then starts the load, so the test waits for that call before
  // it presses the key.
  await expect.poll(() => load.mock.calls.length).toBe(1);
  await userEvent.keyboard('m');
  expect(onShortcut).toHaveBeenCalledOnce();
});

test('Escape cancels a dialog that is still loading', async () => {
  const { module, finishLoading } = createSlowModule();
  render(<Page module={module} onShortcut={() => {}} />);
  await userEvent.click(page.getByRole('button', { name: 'Open' }));
  await userEvent.keyboard('{Escape}');
  finishLoading();
  // The dialog first renders open, then receives the held Escape and closes. Earlier tests have
  // added entries, too, so only the last two count.
  await expect.poll(() => isOpenStates.slice(-2)).toEqual([true, false]);
});
