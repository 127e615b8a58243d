import { useSetAtom } from 'jotai';
import { useMemo, useRef, useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useAuth } from '../../auth/useAuth';
import { zoomRequestAtom } from '../../data/integrations/zoomRequestAtom';
import { LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';
import { SharingAvatar } from '../../kit/media/SharingAvatar';
import { SharingAvatarSize } from '../../kit/media/SharingAvatarSize';
import { Backdrop } from '../../kit/overlays/Backdrop';
import { useOutSideEvent } from '../../kit/overlays/useOutSideEvent';
import { Tooltip2 } from '../../kit/tooltips/Tooltip2';
import { useDeepLink } from '../../navigation/deepLinks/DeepLinkerContext';
import type { SettingsMenuTabLabel } from '../../screens/settings/SETTINGS_MENU_ENTRIES';
import './AppSidebarProfile.css';

const settingsMenu = new LazyModule(() => import('../../screens/settings/SettingsMenu'));

const DISMISS_EVENTS = ['pointerdown', 'focusin'] as const;
/** The menu's distance from the corner of the window, in pixels. */
const MENU_DISTANCE = 8;

/** The user's avatar and name. Clicking them opens the settings menu on top of them. */
export function AppSidebarProfile({ isNameShown }: { isNameShown: boolean }) {
  const { formatMessage, direction } = useI18n();
  const analytics = useAnalytics();
  const { userDetails, userProfileImageUrl } = useAuth();
  const [isMenuOpen, setIsMenuOpen] = useState(false);
  const [shouldPreload, setShouldPreload] = useState(false);
  const settings = useLazyModule(settingsMenu, isMenuOpen, shouldPreload);
  const button = useRef<HTMLButtonElement>(null);
  const menu = useRef<HTMLDivElement>(null);
  const setZoomRequest = useSetAtom(zoomRequestAtom);
  // Each opening starts anew, even if the menu is still fading out from the last one.
  const [opening, setOpening] = useState<{ id: number; defaultTab?: SettingsMenuTabLabel }>({ id: 0 });
  const open = (defaultTab?: SettingsMenuTabLabel) => {
    if (isMenuOpen) return;
    setOpening({ id: opening.id + 1, ...(defaultTab && { defaultTab }) });
    setIsMenuOpen(true);
  };
  useDeepLink('opennotificationpermissions', () => open('DESKTOP_NOTIFICATIONS'));
  useDeepLink('openintegrations', ({ integration }) => {
    if (integration === 'zoom') setZoomRequest({});
    else open(integration === 'whatsapp' ? 'WHATSAPP' : 'INTEGRATIONS');
  });
  const close = () => setIsMenuOpen(false);
  useOutSideEvent(DISMISS_EVENTS, [button, menu], isMenuOpen ? close : undefined);

  const corner = useMemo(
    () => ({
      getBoundingClientRect: () =>
        new DOMRect(direction === 'rtl' ? innerWidth - MENU_DISTANCE : MENU_DISTANCE, MENU_DISTANCE),
      get contextElement() {
        return button.current ?? undefined;
      },
    }),
    [direction],
  );

  if (!userDetails) return null;
  const name = userDetails.name || userDetails.email;
  const toggle = () => {
    if (isMenuOpen) return close();
    analytics?.track('clicked_settings_button', { extra_str2: 'tasks' });
    open();
  };
  return (
    <>
      <button
        ref={button}
        type="button"
        className="AppSidebarProfile"
        aria-description={formatMessage('_.menus.settings')}
        aria-haspopup="dialog"
        aria-expanded={isMenuOpen}
        data-private="lipsum"
        onPointerEnter={() => setShouldPreload(true)}
        onFocus={() => setShouldPreload(true)}
        onClick={toggle}
      >
        <SharingAvatar
          name={name}
          imageUrl={userProfileImageUrl}
          size={SharingAvatarSize.TEAM_MEMBER_MANAGER}
          includeTitle={false}
        />
        <span className="AppSidebarProfile__name" hidden={!isNameShown} aria-hidden>
          <span className="AppSidebarProfile__nameText u-cut" dir="auto">
            {name}
          </span>
        </span>
      </button>
      {/* The backdrop keeps a click outside the menu from reaching the page. */}
      <Backdrop isVisible={isMenuOpen} transparent />
      <Tooltip2
        from={corner}
        isVisible={isMenuOpen && !!settings}
        position="bottom-start"
        offset={0}
        animation="fade"
        animationDelay={0}
      >
        <div ref={menu}>
          {settings && (
            <settings.SettingsMenu key={opening.id} defaultTab={opening.defaultTab} onClose={close} />
          )}
        </div>
      </Tooltip2>
    </>
  );
}
