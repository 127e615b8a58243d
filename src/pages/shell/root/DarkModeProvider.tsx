/*
 * Resolves the user's setting and the system's colour scheme to a light or dark theme, sets the
 * matching class on the root element and passes the theme down by context. The setting is also
 * copied to the session storage for the next start. When the theme changes later, transitions are
 * suspended in the same layout effect, before the browser paints.
 */
import { type ReactNode, useContext, useEffect, useLayoutEffect, useRef, useSyncExternalStore } from 'react';
import { USER_SETTINGS_THEME_USS } from '../../../model/config/storageKeys';
import { UserSettingsTheme } from '../../../model/enums/UserSettingsTheme';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { UserSessionStorageContext } from '../../auth/UserSessionStorageContext';
import { useUserSettingsTheme } from '../../auth/useUserSettingsTheme';
import {
  APP_THEME_DARK,
  APP_THEME_LIGHT,
  type AppTheme,
  AppThemeContext,
} from '../../kit/hooks/AppThemeContext';
import './DarkModeProvider.css';

const THEME_CLASSNAMES = {
  [APP_THEME_DARK]: 'u-velmo-dark-theme',
  [APP_THEME_LIGHT]: 'u-velmo-light-theme',
};
const NO_TRANSITIONS_CLASSNAME = 'u-no-transitions';

const systemScheme = matchMedia('(prefers-color-scheme: dark)');

function subscribeToSystemScheme(listener: () => void): () => void {
  systemScheme.addEventListener('change', listener);
  return () => systemScheme.removeEventListener('change', listener);
}

function useAppTheme(): AppTheme {
  const [theme] = useUserSettingsTheme();
  // Subscribes even when the user has chosen a fixed theme, so switching to the automatic one has
  // the current value at once.
  const isSystemDark = useSyncExternalStore(subscribeToSystemScheme, () => systemScheme.matches);
  // Stores the setting itself, not the resolved theme, so an automatic choice remains automatic at
  // the next start.
  useStoreThemeForNextStart(theme);
  const isDark = theme === UserSettingsTheme.AUTO ? isSystemDark : theme === UserSettingsTheme.DARK;
  return isDark ? APP_THEME_DARK : APP_THEME_LIGHT;
}

/** An inline script of index.html reads the stored theme before the user's settings are loaded. */
function useStoreThemeForNextStart(theme: UserSettingsTheme): void {
  const userSessionStorage = useContext(UserSessionStorageContext)?.userSessionStorage;
  useEffect(() => {
    // Skips the write when the stored value is already the same. Without a storage in the context,
    // both calls do nothing.
    if (userSessionStorage?.getNumber(USER_SETTINGS_THEME_USS) === theme) return;
    userSessionStorage?.setNumber(USER_SETTINGS_THEME_USS, theme);
  }, [userSessionStorage, theme]);
}

/** Disables CSS transitions for two frames, so that all colours change at once instead of fading. */
function suspendTransitions(): () => void {
  const { classList } = document.documentElement;
  const resume = () => classList.remove(NO_TRANSITIONS_CLASSNAME);
  classList.add(NO_TRANSITIONS_CLASSNAME);
  // The variable holds the first request and then the second, so the cleanup cancels whichever is
  // still pending.
  let frame = requestAnimationFrame(() => {
    frame = requestAnimationFrame(resume);
  });
  // As the cleanup of the layout effect, this runs before the next theme is applied. A quick
  // second change thus can't have its class removed by the frames of the first.
  return () => {
    cancelAnimationFrame(frame);
    resume();
  };
}

/** Applies the user's theme to the page. The automatic theme follows the operating system. */
export function DarkModeProvider({ children }: { children?: ReactNode }) {
  const analytics = useAnalytics();
  const theme = useAppTheme();
  const isFirst = useRef(true);

  // biome-ignore lint/correctness/useExhaustiveDependencies: must run only when the theme changes.
  useLayoutEffect(() => {
    const { classList } = document.documentElement;
    // Goes through both classes, so the one of the previous theme is removed as the new one is
    // added.
    for (const className of Object.values(THEME_CLASSNAMES)) {
      classList.toggle(className, className === THEME_CLASSNAMES[theme]);
    }
    // The first run has no earlier theme to fade from, so it skips the suspension and tracks the
    // starting theme instead. Later changes return here and aren't tracked.
    if (!isFirst.current) return suspendTransitions();
    isFirst.current = false;
    analytics?.track('theme_set', { extra_str1: theme });
  }, [theme]);

  return <AppThemeContext value={theme}>{children}</AppThemeContext>;
}
