/*
 * Hands the settings menu's navigation down to the rows and tabs rendered inside it, through a
 * React context that holds null outside the menu.
 */
import { createContext, useContext } from 'react';
import type { SettingsMenuTabLabel } from './SETTINGS_MENU_ENTRIES';

export interface SettingsMenuNavigation {
  pushTab(label: SettingsMenuTabLabel): void;
  /** Replaces the active tab, so that going back skips the replaced tab. */
  replaceTab(label: SettingsMenuTabLabel): void;
  goBack(): void;
  closeMenu(): void;
}

export const SettingsMenuContext = createContext<SettingsMenuNavigation | null>(null);

export function useSettingsMenu(): SettingsMenuNavigation {
  const navigation = useContext(SettingsMenuContext);
  // Fails on render, so a misplaced row shows up before anyone clicks it.
  if (!navigation) throw new Error('useSettingsMenu(): must be called inside a SettingsMenu');
  return navigation;
}
