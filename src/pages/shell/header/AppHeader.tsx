import { useRef, useState } from 'react';
import { Backdrop } from '../../kit/overlays/Backdrop';
import { classNames } from '../../kit/utils/classNames';
import { AppHeaderSearch } from '../../screens/search/AppHeaderSearch';
import { AppHeaderNotifications } from './AppHeaderNotifications';
import { AppHeaderUpdatePrompt } from './AppHeaderUpdatePrompt';
import { AppSidebarSync } from './AppSidebarSync';
import './AppHeader.css';

/** The controls that all screens share, shown at the end of the screen's title row. */
export function AppHeader() {
  const [isSearchActive, setIsSearchActive] = useState(false);
  const [isNotificationCenterActive, setIsNotificationCenterActive] = useState(false);
  const isActive = isSearchActive || isNotificationCenterActive;
  const header = useRef<HTMLElement>(null);
  return (
    <>
      <header ref={header} className={classNames('AppHeader', isActive ? 'AppHeader--active' : 'u-on-image')}>
        <AppSidebarSync />
        <AppHeaderNotifications
          isOpen={isNotificationCenterActive}
          onOpenChange={setIsNotificationCenterActive}
          parentElementRef={header}
        />
        <AppHeaderSearch onActiveChange={setIsSearchActive} />
        <AppHeaderUpdatePrompt />
      </header>
      <Backdrop className="AppHeader__backdrop" isVisible={isActive} asPortal={false} />
    </>
  );
}
