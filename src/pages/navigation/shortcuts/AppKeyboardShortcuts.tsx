import { useContext, useMemo } from 'react';
import { KeyboardShortcutsGlobal } from '../../kit/keys/KeyboardShortcutsGlobal';
import type { ScreenShortcut } from '../ScreenDefinition';
import { ScreensContext } from '../ScreensContext';
import { openKeyboardShortcuts } from './openKeyboardShortcuts';
import { useGlobalShortcut } from './useGlobalShortcut';

const OPEN_HELP: ScreenShortcut = {
  name: 'OPEN_KEYBOARD_SHORTCUTS',
  useHandler: () => () => void openKeyboardShortcuts(),
};

/** Binds the shortcuts that work on every route. */
export function AppKeyboardShortcuts() {
  const screenShortcuts = useContext(ScreensContext).flatMap(({ shortcuts = [] }) => shortcuts);
  return [...screenShortcuts, OPEN_HELP].map(
    ({ name, useHandler }) => useHandler && <GlobalShortcut key={name} name={name} useHandler={useHandler} />,
  );
}

function GlobalShortcut({ name, useHandler }: Required<Pick<ScreenShortcut, 'name' | 'useHandler'>>) {
  const shortcut = useGlobalShortcut(name, useHandler());
  const shortcuts = useMemo(() => [shortcut], [shortcut]);
  return <KeyboardShortcutsGlobal shortcuts={shortcuts} />;
}
