import { cleanup, render } from '@testing-library/react';
import { useMemo, useState } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { KeyboardShortcutsGlobal } from '../keys/KeyboardShortcutsGlobal';
import { useKeyboardShortcut } from '../keys/useKeyboardShortcut';
import { BackdropModal } from '../modals/BackdropModal';
import { LazyModule, useLazyModule } from './LazyModule';

afterEach(cleanup);

/** What each render of the dialog was told. */
const isOpenStates: boolean[] = [];

function Dialog({ isOpen, onClose }: { isOpen: boolean; onClose: () => void }) {
  isOpenStates.push(isOpen);
  return (
    <BackdropModal isVisible={isOpen} onClose={onClose}>
      {/* biome-ignore lint/a11y/noAutofocus: like the dialogs that ask for a name */}
      <input aria-label="Name" autoFocus />
    </BackdropModal>
  );
}

function Page({ module, onShortcut }: { module: LazyModule<typeof Dialog>; onShortcut: () => void }) {
  const [isOpen, setIsOpen] = useState(false);
  const [shouldPreload, setShouldPreload] = useState(false);
  const LoadedDialog = useLazyModule(module, isOpen, shouldPreload);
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

function createSlowModule() {
  let finishLoading = () => {};
  const loading = new Promise<typeof Dialog>((resolve) => {
    finishLoading = () => resolve(Dialog);
  });
  return { module: new LazyModule(() => loading), finishLoading };
}

test('keys pressed while a dialog is loading reach the dialog and not the page beneath it', async () => {
  const onShortcut = vi.fn();
  const { module, finishLoading } = createSlowModule();
  render(<Page module={module} onShortcut={onShortcut} />);
  await userEvent.click(page.getByRole('button', { name: 'Open' }));
  await userEvent.keyboard('my ');
  finishLoading();
  await expect.element(page.getByRole('textbox')).toHaveValue('my ');
  await userEvent.keyboard('list');
  await expect.element(page.getByRole('textbox')).toHaveValue('my list');
  expect(onShortcut).not.toHaveBeenCalled();
});

test('keys reach the page while a dialog is preloaded because the pointer is on its button', async () => {
  const onShortcut = vi.fn();
  const { module } = createSlowModule();
  const load = vi.spyOn(module, 'load');
  render(<Page module={module} onShortcut={onShortcut} />);
  await userEvent.hover(page.getByRole('button', { name: 'Open' }));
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
  await expect.poll(() => isOpenStates.slice(-2)).toEqual([true, false]);
});
