import { createContext } from 'react';

export const APP_THEME_LIGHT = 'light';
export const APP_THEME_DARK = 'dark';
export type AppTheme = typeof APP_THEME_LIGHT | typeof APP_THEME_DARK;

/** The active theme, whether chosen by the user or by the system. For styling, use the CSS tokens instead. */
export const AppThemeContext = createContext<AppTheme>(APP_THEME_LIGHT);
