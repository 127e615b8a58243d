import { type ReactNode, useEffect, useMemo, useRef } from 'react';
import type { MessageId } from '../../../i18n/MessageId';
import { useI18n } from '../../../i18n/useI18n';
import { useAuth } from '../../auth/useAuth';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { KEYBOARD_SHORTCUT_CLOSE_MODAL } from '../../kit/keys/closeModalShortcut';
import { KeyboardShortcutsGlobalOverride } from '../../kit/keys/KeyboardShortcutsGlobalOverride';
import { useKeyboardShortcut } from '../../kit/keys/useKeyboardShortcut';
import { CardMenu } from '../../kit/menus/cardMenu/CardMenu';
import { CardMenuBodyTab, CardMenuHeaderTab, CardMenuTab } from '../../kit/menus/cardMenu/CardMenuTab';
import { SettingsMenuContext, type SettingsMenuTabLabel } from './SettingsMenuContext';
import { SettingsMenuAboutTab } from './tabs/SettingsMenuAboutTab';
import { SettingsMenuDefaultLanguageTab } from './tabs/SettingsMenuDefaultLanguageTab';
import { SettingsMenuDefaultListTab } from './tabs/SettingsMenuDefaultListTab';
import { SettingsMenuDefaultViewTab } from './tabs/SettingsMenuDefaultViewTab';
import { SettingsMenuDeleteAccountTab } from './tabs/SettingsMenuDeleteAccountTab';
import { SettingsMenuProfileSignOutTab } from './tabs/SettingsMenuProfileSignOutTab';
import { SettingsMenuProfileTab } from './tabs/SettingsMenuProfileTab';
import { SettingsMenuResetPasswordTab } from './tabs/SettingsMenuResetPasswordTab';
import { SettingsMenuSettingsTab } from './tabs/SettingsMenuSettingsTab';
import { SettingsMenuSupportTab } from './tabs/SettingsMenuSupportTab';
import { SettingsMenuThemeTab } from './tabs/SettingsMenuThemeTab';
import { SettingsMenuTimeSettingsTab } from './tabs/SettingsMenuTimeSettingsTab';
import { useTabStack } from './useTabStack';
import './SettingsMenu.css';

interface Tab {
  label: SettingsMenuTabLabel;
  title: MessageId;
  render: () => ReactNode;
  /** Nobody leaves it while the session is at work. */
  isLockedWhilePending?: boolean;
}

const TABS: readonly Tab[] = [
  {
    label: 'TIME_SETTINGS',
    title: '_.settingsMenu.timeSettings',
    render: () => <SettingsMenuTimeSettingsTab />,
  },
  { label: 'LANGUAGES', title: '_.settingsMenu.language', render: () => <SettingsMenuDefaultLanguageTab /> },
  { label: 'THEME', title: '_.settingsMenu.theme', render: () => <SettingsMenuThemeTab /> },
  {
    label: 'DEFAULT_VIEW',
    title: '_.settingsMenu.defaultView',
    render: () => <SettingsMenuDefaultViewTab />,
  },
  {
    label: 'DEFAULT_LIST',
    title: '_.settingsMenu.defaultList',
    render: () => <SettingsMenuDefaultListTab />,
  },
  { label: 'PROFILE', title: '_.settingsMenu.profile', render: () => <SettingsMenuProfileTab /> },
  {
    label: 'PROFILE_SIGNOUT',
    title: 'SettingsMenuProfileTab.nav.signOut',
    render: () => <SettingsMenuProfileSignOutTab />,
  },
  {
    label: 'RESET_PASSWORD',
    title: '_.settingsMenu.resetPassword',
    render: () => <SettingsMenuResetPasswordTab />,
    isLockedWhilePending: true,
  },
  {
    label: 'DELETE_ACCOUNT',
    title: '_.settingsMenu.deleteAccount',
    render: () => <SettingsMenuDeleteAccountTab />,
    isLockedWhilePending: true,
  },
  { label: 'ABOUT', title: '_.settingsMenu.about', render: () => <SettingsMenuAboutTab /> },
  { label: 'SUPPORT', title: '_.settingsMenu.support', render: () => <SettingsMenuSupportTab /> },
];

/** Their errors are those of the last attempt, which is no longer of interest. */
const TABS_WITH_STATUS: ReadonlySet<SettingsMenuTabLabel> = new Set(['RESET_PASSWORD', 'DELETE_ACCOUNT']);

/** Everything that the user can set, a tab for each subject. */
export function SettingsMenu({ onClose }: { onClose: () => void }) {
  const { formatMessage } = useI18n();
  const { isPending, resetStatusError } = useAuth();
  const { activeTab, push, replace, goBack } = useTabStack();
  const menu = useRef<HTMLDivElement>(null);

  const closeMenu = useStableCallback(onClose);
  const navigation = useMemo(() => {
    const openWith = (open: typeof push) => (label: SettingsMenuTabLabel) => {
      if (TABS_WITH_STATUS.has(label)) void resetStatusError();
      open(label);
    };
    return { pushTab: openWith(push), replaceTab: openWith(replace), closeMenu };
  }, [push, replace, closeMenu, resetStatusError]);

  // What had the focus has slid away: the next Tab goes to the first control of the new tab.
  // biome-ignore lint/correctness/useExhaustiveDependencies: each tab takes the focus once.
  useEffect(() => menu.current?.focus({ preventScroll: true }), [activeTab]);

  const closeShortcut = useKeyboardShortcut(KEYBOARD_SHORTCUT_CLOSE_MODAL, closeMenu);
  const shortcuts = useMemo(() => [closeShortcut], [closeShortcut]);

  return (
    <SettingsMenuContext value={navigation}>
      <KeyboardShortcutsGlobalOverride shortcuts={shortcuts}>
        <div
          ref={menu}
          className="SettingsMenu"
          role="dialog"
          aria-label={formatMessage('SettingsMenu.tabs.settings.title')}
          tabIndex={-1}
        >
          <CardMenu active={activeTab} theme="settings">
            <CardMenuTab label="SETTINGS">
              <CardMenuHeaderTab type="HIDDEN" />
              <CardMenuBodyTab render={() => <SettingsMenuSettingsTab />} />
            </CardMenuTab>
            {TABS.map(({ label, title, render, isLockedWhilePending }) => (
              <CardMenuTab key={label} label={label}>
                <CardMenuHeaderTab
                  type="BACK"
                  title={formatMessage(title)}
                  disabled={isLockedWhilePending && isPending}
                  onClick={goBack}
                />
                <CardMenuBodyTab render={render} />
              </CardMenuTab>
            ))}
          </CardMenu>
        </div>
      </KeyboardShortcutsGlobalOverride>
    </SettingsMenuContext>
  );
}
