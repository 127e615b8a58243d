import { AppSidebarSync } from './AppSidebarSync';
import './AppHeader.css';

/** The controls that every screen has, at the end of the row with the screen's title. */
export function AppHeader() {
  return (
    <header className="AppHeader">
      <AppSidebarSync />
    </header>
  );
}
