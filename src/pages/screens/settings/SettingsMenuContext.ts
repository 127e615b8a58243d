import { createContext, useContext } from 'react';

/** In the order in which they lie side by side: the menu slides from one to the other. */
export type SettingsMenuTabLabel =
  | 'SETTINGS'
  | 'TIME_SETTINGS'
  | 'LANGUAGES'
  | 'THEME'
  | 'DEFAULT_VIEW'
  | 'DEFAULT_LIST'
  | 'PROFILE'
  | 'PROFILE_SIGNOUT'
  | 'RESET_PASSWORD'
  | 'DELETE_ACCOUNT'
  | 'ABOUT'
  | 'SUPPORT';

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
