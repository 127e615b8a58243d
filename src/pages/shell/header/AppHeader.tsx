import { useState } from 'react';
import { Backdrop } from '../../kit/overlays/Backdrop';
import { classNames } from '../../kit/utils/classNames';
import { AppHeaderSearch } from '../../screens/search/AppHeaderSearch';
import { AppHeaderUpdatePrompt } from './AppHeaderUpdatePrompt';
import { AppSidebarSync } from './AppSidebarSync';
import './AppHeader.css';

/** The controls that all screens share, shown at the end of the screen's title row. */
export function AppHeader() {
  const [isSearchActive, setIsSearchActive] = useState(false);
  return (
    <>
      <header className={classNames('AppHeader', isSearchActive && 'AppHeader--active')}>
        <AppSidebarSync />
        <AppHeaderSearch onActiveChange={setIsSearchActive} />
        <AppHeaderUpdatePrompt />
      </header>
      <Backdrop className="AppHeader__backdrop" isVisible={isSearchActive} asPortal={false} />
    </>
  );
}
