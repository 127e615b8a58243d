/*
 * Nests the inner providers around the page's children and calls six hooks for their effects
 * alone. The format settings wrap the i18n provider, which in turn wraps the text field menu, the
 * sync provider and the toasts, so all of these render with the user's language and formats above
 * them. The i18n step is a component of its own because a hook reads context only from providers
 * above the component that calls it.
 */
import type { ReactNode } from 'react';
import { useUserSettingsTimeFormat } from '../../../i18n/formatSettings/useUserSettingsTimeFormat';
import { I18nProvider } from '../../../i18n/I18nProvider';
import { useI18nLocale } from '../../../i18n/locale/useI18nLocale';
import type { VelmoI18n } from '../../../i18n/VelmoI18n';
import { UserFormatSettingsProvider } from '../../auth/UserFormatSettingsProvider';
import { useFollowUserLanguage } from '../../auth/useFollowUserLanguage';
import { PageState } from '../../data/store/PageState';
import { SyncProvider_ } from '../../data/store/SyncProvider_';
import { FieldNoticeProvider } from '../../kit/fields/FieldNoticeProvider';
import { useRefocusEnabled } from '../../kit/focus/useRefocusEnabled';
import { useClickMovingButton } from '../../kit/hooks/useClickMovingButton';
import { useDoubleClickAsClick } from '../../kit/hooks/useDoubleClickAsClick';
import { useDoubleEnterAsEnter } from '../../kit/hooks/useDoubleEnterAsEnter';
import { useUndoOnlyWhereFocused } from '../../kit/hooks/useUndoOnlyWhereFocused';
import { useShowScrollbars } from '../../kit/scroll/useShowScrollbars';
import { MiniToastNotificationsProvider } from '../../kit/toasts/MiniToastNotificationsProvider';
import { NotificationBarProvider } from '../../kit/toasts/NotificationBarProvider';
import type { PageObjects } from '../start/createPageObjects';
import { AppTextFieldMenu } from '../textFieldMenu/AppTextFieldMenu';
import { ServiceOriginsProvider } from './ServiceOriginsProvider';

interface RootContentProps extends PageObjects {
  children?: ReactNode;
}

/** Mounts the providers that depend on the session and the language. */
export function RootContent({ editTextField, i18n, sync, children }: RootContentProps) {
  // The results of these calls are unused. They run above every provider returned below, so none
  // of them can read a context that those providers supply.
  useClickMovingButton();
  useDoubleClickAsClick();
  useShowScrollbars();
  useDoubleEnterAsEnter();
  useUndoOnlyWhereFocused();
  useRefocusEnabled();
  return (
    <ServiceOriginsProvider>
      <UserFormatSettingsProvider>
        <UserI18nProvider i18n={i18n}>
          <AppTextFieldMenu edit={editTextField} />
          <SyncProvider_ sync={sync}>
            <MiniToastNotificationsProvider>
              <PageState>
                <NotificationBarProvider>
                  <FieldNoticeProvider>{children}</FieldNoticeProvider>
                </NotificationBarProvider>
              </PageState>
            </MiniToastNotificationsProvider>
          </SyncProvider_>
        </UserI18nProvider>
      </UserFormatSettingsProvider>
    </ServiceOriginsProvider>
  );
}

function UserI18nProvider({ i18n, children }: { i18n: VelmoI18n; children?: ReactNode }) {
  const { localeData } = useI18nLocale();
  useFollowUserLanguage();
  const { dateFormat, timeFormat, weekStartDay } = useUserSettingsTimeFormat();
  // `localeData` is spread first, so the three format props after it win over keys of the same
  // name in it, even when their value is undefined.
  return (
    <I18nProvider
      {...localeData}
      dateFormat={dateFormat}
      timeFormat={timeFormat}
      weekStartDay={weekStartDay}
      i18n={i18n}
    >
      {children}
    </I18nProvider>
  );
}
