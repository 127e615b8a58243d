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

interface AppKeyboardShortcutsProps {
  /** Called after a shortcut has opened a view. */
  onViewOpened: () => void;
}

/** Binds the shortcuts that work on every route. */
export function AppKeyboardShortcuts({ onViewOpened }: AppKeyboardShortcutsProps) {
  const screenShortcuts = useContext(ScreensContext).flatMap(({ shortcuts = [] }) => shortcuts);
  return [...screenShortcuts, OPEN_HELP].map(
    ({ name, useHandler, opensView }) =>
      useHandler && (
        <GlobalShortcut
          key={name}
          name={name}
          useHandler={useHandler}
          onHandled={opensView ? onViewOpened : undefined}
        />
      ),
  );
}

interface GlobalShortcutProps extends Required<Pick<ScreenShortcut, 'name' | 'useHandler'>> {
  onHandled: (() => void) | undefined;
}

function GlobalShortcut({ name, useHandler, onHandled }: GlobalShortcutProps) {
  const handle = useHandler();
  const shortcut = useGlobalShortcut(name, () => {
    handle();
    onHandled?.();
  });
  const shortcuts = useMemo(() => [shortcut], [shortcut]);
  return <KeyboardShortcutsGlobal shortcuts={shortcuts} />;
}
