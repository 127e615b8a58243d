/*
 * Checks that keys pressed while a screen loads are replayed in order once it has mounted. A small
 * search component stands beside the loading route and opens a field on a shortcut.
 */
import { cleanup, render } from '@testing-library/react';
import { type ComponentType, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { afterEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { LazyModule } from '../../kit/hooks/LazyModule';
import { KeyboardShortcutsGlobal } from '../../kit/keys/KeyboardShortcutsGlobal';
import { useKeyboardShortcut } from '../../kit/keys/useKeyboardShortcut';
import { LazyRoute } from './LazyRoute';

afterEach(cleanup);

function Search() {
  const [isOpen, setIsOpen] = useState(false);
  const field = useRef<HTMLInputElement>(null);
  // Without a dependency list this runs after each render, so the field takes the focus as soon as
  // it appears.
  useLayoutEffect(() => field.current?.focus());
  const shortcut = useKeyboardShortcut('super f', () => setIsOpen(true));
  const shortcuts = useMemo(() => [shortcut], [shortcut]);
  return (
    <KeyboardShortcutsGlobal shortcuts={shortcuts}>
      {isOpen && <input ref={field} aria-label="Search" />}
    </KeyboardShortcutsGlobal>
  );
}

test('text typed after a shortcut while a screen is loading reaches the field that the shortcut opens', async () => {
  // Taken out of the promise so that the test decides when loading ends.
  let finishLoading = () => {};
  const loading = new Promise<ComponentType[]>((resolve) => {
    finishLoading = () => resolve([() => 'Board']);
  });
  render(
    <>
      <Search />
      <LazyRoute module={new LazyModule(() => loading)} index={0} />
    </>,
  );
  await expect.element(page.getByRole('img', { name: 'Loading' })).toBeVisible();
  await userEvent.keyboard('{Control>}f{/Control}the kiln');
  finishLoading();
  // The full text, with its space, shows that no key was lost or reordered.
  await expect.element(page.getByRole('textbox')).toHaveValue('the kiln');
});
