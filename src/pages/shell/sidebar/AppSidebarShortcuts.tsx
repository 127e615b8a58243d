import { useContext } from 'react';
import type { ScreenSidebarRow } from '../../navigation/ScreenDefinition';
import { ScreensContext } from '../../navigation/ScreensContext';
import { TOUR_SELECTORS } from '../../widgets/onboardingTour/TOUR_SELECTORS';
import { AppSidebarCustomViews } from './AppSidebarCustomViews';
import { AppSidebarListItem } from './AppSidebarListItem';

/** The top section of the sidebar, with the rows that the screens define. */
export function AppSidebarShortcuts() {
  const screens = useContext(ScreensContext);
  return (
    <ul className="AppSidebarShortcuts" data-tour={TOUR_SELECTORS.Sidebar}>
      {screens.map(
        ({ name, useSidebarRows }) => useSidebarRows && <Rows key={name} useRows={useSidebarRows} />,
      )}
      <AppSidebarCustomViews />
    </ul>
  );
}

function Rows({ useRows }: { useRows: () => readonly ScreenSidebarRow[] }) {
  return useRows().map(({ id, ...row }) => <AppSidebarListItem key={id} {...row} />);
}
