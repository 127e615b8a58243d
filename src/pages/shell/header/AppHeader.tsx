import { AppHeaderUpdatePrompt } from './AppHeaderUpdatePrompt';
import { AppSidebarSync } from './AppSidebarSync';
import './AppHeader.css';

/** The controls that all screens share, shown at the end of the screen's title row. */
export function AppHeader() {
  return (
    <header className="AppHeader">
      <AppSidebarSync />
      <AppHeaderUpdatePrompt />
    </header>
  );
}
