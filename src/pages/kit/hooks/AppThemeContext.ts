import { createContext } from 'react';

export const APP_THEME_LIGHT = 'light';
export const APP_THEME_DARK = 'dark';
export type AppTheme = typeof APP_THEME_LIGHT | typeof APP_THEME_DARK;

/** The theme that is on, whether chosen or taken from the system. Looks follow the tokens instead. */
export const AppThemeContext = createContext<AppTheme>(APP_THEME_LIGHT);
