import { PanelLeftClose, PanelLeftOpen } from 'lucide-react';
import { useRef } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { AppSidebarNav } from './AppSidebarNav';
import { AppSidebarProfile } from './AppSidebarProfile';
import { AppSidebarToolButton } from './AppSidebarToolButton';
import { useAppSidebarOpenState } from './useAppSidebarOpenState';
import { useOpenOnOver } from './useOpenOnOver';
import './AppSidebar.css';

interface AppSidebarProps {
  /** Called when the user has created a list, which is then shown. */
  onListCreated: () => void;
}

/** When closed, the sidebar is a narrow strip that expands on hover or focus. */
export function AppSidebar({ onListCreated }: AppSidebarProps) {
  const { formatMessage } = useI18n();
  const { isSideBarOpen, isSideBarLocked, openSideBar, closeSideBar, lockSideBar } = useAppSidebarOpenState();
  const sidebar = useRef<HTMLElement>(null);
  useOpenOnOver(sidebar, {
    isOpen: isSideBarOpen,
    isLocked: isSideBarLocked,
    open: openSideBar,
    close: closeSideBar,
  });
  return (
    <aside
      ref={sidebar}
      className="AppSidebar"
      data-open={isSideBarOpen || undefined}
      data-locked={isSideBarLocked || undefined}
    >
      <div className="AppSidebar__panel">
        <div className="AppSidebar__top">
          <AppSidebarProfile isNameShown={isSideBarOpen} />
          {isSideBarOpen && (
            <AppSidebarToolButton
              label={formatMessage(
                isSideBarLocked ? 'AppSidebar.lock-button.collapse' : 'AppSidebar.lock-button.lock',
              )}
              onClick={isSideBarLocked ? closeSideBar : lockSideBar}
            >
              {isSideBarLocked ? (
                <PanelLeftClose className="rtl-mirror-icon" aria-hidden />
              ) : (
                <PanelLeftOpen className="rtl-mirror-icon" aria-hidden />
              )}
            </AppSidebarToolButton>
          )}
        </div>
        <div className="AppSidebar__content" inert={!isSideBarOpen}>
          <AppSidebarNav onListCreated={onListCreated} />
        </div>
      </div>
    </aside>
  );
}
