import { UserSettingsTheme } from '../../model/enums/UserSettingsTheme';

export const LIGHT_COLOR = '#fdfdfd';
export const DARK_COLOR = '#000';

/** Returns the colour that a window shows until its page has painted, or undefined for the system default. */
export function getBrowserWindowBackgroundColor(
  prefersDark: boolean,
  theme: UserSettingsTheme = UserSettingsTheme.AUTO,
): string | undefined {
  switch (theme) {
    case UserSettingsTheme.AUTO:
      return prefersDark ? DARK_COLOR : LIGHT_COLOR;
    case UserSettingsTheme.LIGHT:
      return LIGHT_COLOR;
    case UserSettingsTheme.DARK:
      return DARK_COLOR;
    default:
      return undefined;
  }
}
