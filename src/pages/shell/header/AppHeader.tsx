/*
 * Lays out the shared controls in one row and puts a backdrop beside them. The open states of the
 * search and the notification centre are held here, because either one makes the header active and
 * shows the backdrop. The current route and the My Day sidebar decide the remaining looks: whether
 * the search is compact and whether the controls are styled for lying on an image.
 */
import { useRef, useState } from 'react';
import { useMatch } from 'react-router';
import { useMyDaySidebarOpenState } from '../../data/myDay/useMyDaySidebarOpenState';
import { Backdrop } from '../../kit/overlays/Backdrop';
import { classNames } from '../../kit/utils/classNames';
import { ROUTES_PATHS } from '../../navigation/routes/ROUTES_PATHS';
import { AppHeaderSearch } from '../../screens/search/AppHeaderSearch';
import { AppHeaderNotifications } from './AppHeaderNotifications';
import { AppHeaderSupport } from './AppHeaderSupport';
import { AppHeaderUpdatePrompt } from './AppHeaderUpdatePrompt';
import { AppSidebarSync } from './AppSidebarSync';
import './AppHeader.css';

/** The controls that all screens share, shown at the end of the screen's title row. */
export function AppHeader() {
  const [isSearchActive, setIsSearchActive] = useState(false);
  const [isNotificationCenterActive, setIsNotificationCenterActive] = useState(false);
  const isActive = isSearchActive || isNotificationCenterActive;
  // With `end: false`, paths below My Day match too, while the calendar's path has to match in
  // full.
  const isMyDay = useMatch({ path: ROUTES_PATHS.myday, end: false }) !== null;
  const isMyCalendar = useMatch(ROUTES_PATHS.myCalendar) !== null;
  // On My Day the controls share the top of the suggestions with their title.
  const isOnSideBar = useMyDaySidebarOpenState().isSideBarOpen && isMyDay;
  // `AppHeaderNotifications` measures this element to place its popover under the whole header
  // instead of under the bell.
  const header = useRef<HTMLElement>(null);
  // The active style takes precedence over `u-on-image`. An inactive header has `u-on-image`
  // except on My Day with the sidebar open.
  return (
    <>
      <header
        ref={header}
        className={classNames('AppHeader', isActive ? 'AppHeader--active' : !isOnSideBar && 'u-on-image')}
      >
        <AppSidebarSync />
        <AppHeaderSupport />
        <AppHeaderNotifications
          isOpen={isNotificationCenterActive}
          onOpenChange={setIsNotificationCenterActive}
          parentElementRef={header}
        />
        <AppHeaderSearch isCompact={isMyDay || isMyCalendar} onActiveChange={setIsSearchActive} />
        <AppHeaderUpdatePrompt />
      </header>
      <Backdrop className="AppHeader__backdrop" isVisible={isActive} asPortal={false} />
    </>
  );
}
