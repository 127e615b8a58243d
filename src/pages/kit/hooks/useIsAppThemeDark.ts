import { useContext } from 'react';
import { APP_THEME_DARK, AppThemeContext } from './AppThemeContext';

export function useIsAppThemeDark(): boolean {
  return useContext(AppThemeContext) === APP_THEME_DARK;
}
