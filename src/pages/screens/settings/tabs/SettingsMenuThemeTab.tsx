/*
 * Offers the automatic, light and dark themes as one radio group and stores the pick through
 * `useUserSettingsTheme`.
 */
import { useI18n } from '../../../../i18n/useI18n';
import { UserSettingsTheme } from '../../../../model/enums/UserSettingsTheme';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { useUserSettingsTheme } from '../../../auth/useUserSettingsTheme';
import { useIsAppThemeDark } from '../../../kit/hooks/useIsAppThemeDark';
import { SettingsMenuChoice } from '../SettingsMenuChoice';

export function SettingsMenuThemeTab() {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  const isDark = useIsAppThemeDark();
  const [theme, setTheme] = useUserSettingsTheme();
  return (
    <SettingsMenuChoice
      radioGroup="theme"
      options={[
        { value: UserSettingsTheme.AUTO, label: formatMessage('_.theme.auto') },
        { value: UserSettingsTheme.LIGHT, label: formatMessage('_.theme.light') },
        { value: UserSettingsTheme.DARK, label: formatMessage('_.theme.dark') },
      ]}
      value={theme}
      onChange={(choice) => {
        // `isDark` comes from the render before the pick, so the event carries the appearance at
        // the moment of the click. Picking dark while the application is light reports `light`.
        analytics?.track('changed_theme', { extra_str1: isDark ? 'dark' : 'light' });
        setTheme(choice);
      }}
    />
  );
}
