import { createContext, useContext } from 'react';
import type { SettingsMenuTabLabel } from './SETTINGS_MENU_ENTRIES';

export interface SettingsMenuNavigation {
  pushTab(label: SettingsMenuTabLabel): void;
  /** Puts the tab in the place of the shown one, so that going back leaves both. */
  replaceTab(label: SettingsMenuTabLabel): void;
  closeMenu(): void;
}

export const SettingsMenuContext = createContext<SettingsMenuNavigation | null>(null);

export function useSettingsMenu(): SettingsMenuNavigation {
  const navigation = useContext(SettingsMenuContext);
  if (!navigation) throw new Error('useSettingsMenu(): there is no SettingsMenu above this component');
  return navigation;
}
