import { type KeyboardEvent, useEffect, useMemo, useRef } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { useAuth } from '../../auth/useAuth';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { KEYBOARD_SHORTCUT_CLOSE_MODAL } from '../../kit/keys/closeModalShortcut';
import { KeyboardShortcutsGlobalOverride } from '../../kit/keys/KeyboardShortcutsGlobalOverride';
import { useKeyboardShortcut } from '../../kit/keys/useKeyboardShortcut';
import { CardMenu } from '../../kit/menus/cardMenu/CardMenu';
import { CardMenuBodyTab, CardMenuHeaderTab, CardMenuTab } from '../../kit/menus/cardMenu/CardMenuTab';
import { MondayToggleProvider } from './integrations/MondayToggleContext';
import { SETTINGS_MENU_ENTRIES, type SettingsMenuTabLabel } from './SETTINGS_MENU_ENTRIES';
import { SettingsMenuContext } from './SettingsMenuContext';
import { isTab } from './SettingsMenuEntry';
import { SettingsMenuSettingsTab } from './tabs/SettingsMenuSettingsTab';
import { useTabStack } from './useTabStack';
import './SettingsMenu.css';

const TABS = Object.entries(SETTINGS_MENU_ENTRIES).flatMap(([label, entry]) =>
  isTab(entry) ? [{ label, ...entry }] : [],
);

/** Lists the controls of the shown tab, without those of a tab that is sliding away. */
function listControls(menu: HTMLElement | null): HTMLElement[] {
  const controls = menu?.querySelectorAll<HTMLElement>('button, a, input, [role="button"]') ?? [];
  return [...controls].filter((control) => !control.closest('[inert]'));
}

interface SettingsMenuProps {
  /** The tab to open on. Going back from it leads to the main tab. */
  defaultTab?: SettingsMenuTabLabel | undefined;
  onClose: () => void;
}

export function SettingsMenu({ defaultTab = 'SETTINGS', onClose }: SettingsMenuProps) {
  const { formatMessage } = useI18n();
  const { isPending, resetStatusError } = useAuth();
  const { activeTab, push, replace, goBack } = useTabStack(defaultTab);
  const menu = useRef<HTMLDivElement>(null);

  /** The places of the rows that opened the tabs of the stack, among the controls of their tabs. */
  const openers = useRef<number[]>([]);
  const returnTo = useRef<number>(undefined);

  const closeMenu = useStableCallback(onClose);
  const navigation = useMemo(() => {
    const openWith = (open: typeof push) => (label: SettingsMenuTabLabel) => {
      if (TABS.find((tab) => tab.label === label)?.resetsAuthError) void resetStatusError();
      open(label);
    };
    return {
      pushTab: (label: SettingsMenuTabLabel) => {
        openers.current.push(listControls(menu.current).findIndex((control) => control.matches(':focus')));
        openWith(push)(label);
      },
      replaceTab: openWith(replace),
      goBack: () => {
        returnTo.current = openers.current.pop();
        goBack();
      },
      closeMenu,
    };
  }, [push, replace, goBack, closeMenu, resetStatusError]);

  // The focused control has slid away. Going back returns to the row that opened the tab. Otherwise, focusing
  // the menu makes Tab go to the new tab's first control.
  // biome-ignore lint/correctness/useExhaustiveDependencies: the focus must move whenever the tab changes.
  useEffect(() => {
    const opener = listControls(menu.current)[returnTo.current ?? -1];
    returnTo.current = undefined;
    (opener ?? menu.current)?.focus({ preventScroll: true });
  }, [activeTab]);

  /** The main tab looks like a menu. In the others, the arrow keys belong to their controls. */
  const moveWithArrows = (event: KeyboardEvent) => {
    const step = { ArrowUp: -1, ArrowDown: 1 }[event.key];
    const target = event.target as HTMLElement;
    // React also bubbles the keys of the dialogs that the rows open.
    const isOwn = event.currentTarget.contains(target);
    if (!step || !isOwn || activeTab !== 'SETTINGS' || event.defaultPrevented) return;
    event.preventDefault();
    const controls = listControls(menu.current);
    const index = controls.indexOf(target);
    const next = index === -1 && step === -1 ? -1 : (index + step) % controls.length;
    controls.at(next)?.focus();
  };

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
          data-focus-fallback
          onKeyDown={moveWithArrows}
        >
          {activeTab === 'SETTINGS' && (
            <h2 className="u-visually-hidden">{formatMessage('SettingsMenu.tabs.settings.title')}</h2>
          )}
          <MondayToggleProvider>
            <CardMenu active={activeTab} theme="settings">
              <CardMenuTab label="SETTINGS">
                <CardMenuHeaderTab type="HIDDEN" />
                <CardMenuBodyTab render={() => <SettingsMenuSettingsTab />} />
              </CardMenuTab>
              {TABS.map(({ label, title, Content, HeaderAccessory, isLockedWhilePending }) => (
                <CardMenuTab key={label} label={label}>
                  <CardMenuHeaderTab
                    type="BACK"
                    title={formatMessage(title)}
                    disabled={isLockedWhilePending && isPending}
                    accessory={HeaderAccessory && <HeaderAccessory />}
                    onClick={navigation.goBack}
                  />
                  <CardMenuBodyTab render={() => <Content />} />
                </CardMenuTab>
              ))}
            </CardMenu>
          </MondayToggleProvider>
        </div>
      </KeyboardShortcutsGlobalOverride>
    </SettingsMenuContext>
  );
}
