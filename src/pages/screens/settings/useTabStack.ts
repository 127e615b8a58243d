/*
 * Keeps the settings menu's open tabs as a stack whose last entry is the active tab.
 */
import { useMemo, useState } from 'react';
import type { SettingsMenuTabLabel } from './SETTINGS_MENU_ENTRIES';

/** The stack holds the tabs opened on top of the main tab. */
export function useTabStack(defaultTab: SettingsMenuTabLabel) {
  const [stack, setStack] = useState<readonly SettingsMenuTabLabel[]>([defaultTab]);
  const operations = useMemo(
    () => ({
      push: (label: SettingsMenuTabLabel) => setStack((tabs) => [...tabs, label]),
      replace: (label: SettingsMenuTabLabel) => setStack((tabs) => [...tabs.slice(0, -1), label]),
      goBack: () => setStack((tabs) => tabs.slice(0, -1)),
    }),
    [],
  );
  // Once `goBack` has emptied the stack, `at(-1)` is undefined and 'SETTINGS' becomes active;
  // going back further changes nothing.
  return { activeTab: stack.at(-1) ?? 'SETTINGS', ...operations };
}
