import { PanelLeftClose, PanelLeftOpen } from 'lucide-react';
import { type KeyboardEvent, useRef } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { ignoreDoubleClick } from '../../kit/utils/ignoreDoubleClick';
import { useOnboardingTour } from '../../widgets/onboardingTour/OnboardingTourContext';
import { getTourSelector, TOUR_SELECTORS } from '../../widgets/onboardingTour/TOUR_SELECTORS';
import { AppSidebarNav } from './AppSidebarNav';
import { AppSidebarProfile } from './AppSidebarProfile';
import { AppSidebarToolButton } from './AppSidebarToolButton';
import { useAppSidebarOpenState } from './useAppSidebarOpenState';
import { useOpenOnOver } from './useOpenOnOver';
import './AppSidebar.css';

const TOUR_STEPS = [TOUR_SELECTORS.Sidebar, TOUR_SELECTORS.SidebarLists, TOUR_SELECTORS.SidebarWorkspace].map(
  getTourSelector,
);

interface AppSidebarProps {
  /** Called when the user has created a list, which is then shown. */
  onListCreated: () => void;
  /** Called when an arrow key leads from the sidebar into the view. */
  onViewEntered: () => void;
}

/** When closed, the sidebar is a narrow strip that expands on hover or focus, and while the tour points at its rows. */
export function AppSidebar({ onListCreated, onViewEntered }: AppSidebarProps) {
  const { formatMessage } = useI18n();
  const { isSideBarOpen, isSideBarLocked, openSideBar, closeSideBar, lockSideBar } = useAppSidebarOpenState();
  const tour = useOnboardingTour();
  const isOnTour = tour.isOpen && TOUR_STEPS.includes(tour.steps[tour.currentStep]?.selector ?? '');
  const isOpen = isSideBarOpen || isOnTour;
  const sidebar = useRef<HTMLElement>(null);
  useOpenOnOver(sidebar, {
    isOpen: isSideBarOpen,
    isLocked: isSideBarLocked,
    open: openSideBar,
    close: closeSideBar,
  });
  const toggleLock = () => {
    // A double click would undo itself.
    ignoreDoubleClick();
    if (isSideBarLocked) closeSideBar();
    else lockSideBar();
  };
  /** After a click on a list, the arrow keys go on in its tasks. With Alt, they move the list. */
  const enterView = (event: KeyboardEvent) => {
    const { key, altKey, shiftKey, ctrlKey, metaKey, target } = event;
    const isCurrent = (target as Element).matches('[aria-current="page"]');
    if (key !== 'ArrowDown' || altKey || shiftKey || ctrlKey || metaKey || !isCurrent) return;
    event.preventDefault();
    onViewEntered();
  };
  return (
    <aside
      ref={sidebar}
      className="AppSidebar"
      onKeyDown={enterView}
      data-open={isOpen || undefined}
      data-locked={isSideBarLocked || undefined}
    >
      <div className="AppSidebar__panel">
        <div className="AppSidebar__top">
          <AppSidebarProfile isNameShown={isOpen} />
          {isOpen && (
            <AppSidebarToolButton
              label={formatMessage(
                isSideBarLocked ? 'AppSidebar.lock-button.collapse' : 'AppSidebar.lock-button.lock',
              )}
              onClick={toggleLock}
            >
              {isSideBarLocked ? (
                <PanelLeftClose className="rtl-mirror-icon" aria-hidden />
              ) : (
                <PanelLeftOpen className="rtl-mirror-icon" aria-hidden />
              )}
            </AppSidebarToolButton>
          )}
        </div>
        <div className="AppSidebar__content" inert={!isOpen}>
          <AppSidebarNav onListCreated={onListCreated} />
        </div>
      </div>
    </aside>
  );
}
