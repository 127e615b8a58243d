import { createRoot } from 'react-dom/client';
import type { VelmoDesktopBridge } from '../../../bridge/createVelmoDesktopBridge';
import '../../../i18n/locale/localStrings';
import { initErrorReporting } from '../../../model/errorReporting/initErrorReporting';
import { TimeTrackerWindowContent } from '../../screens/timeTracker/TimeTrackerWindowContent';
import { Root } from '../root/Root';
import { createPageObjects } from '../start/createPageObjects';

/** Renders the tracker that the page's query describes. */
export async function startTimeTrackerWindow(bridge: VelmoDesktopBridge): Promise<void> {
  initErrorReporting('time_tracker');
  const root = document.getElementById('root');
  if (!root) throw new ReferenceError("#root element wasn't found");

  const query = new URLSearchParams(location.search);
  const cardId = query.get('cardId') ?? '';
  const { timeTracker } = bridge;
  const handleStopped = () => {
    // The main window learns of the stop by sync, which only polls while that window is in the background.
    bridge.sync.syncWithoutActivate();
    timeTracker.close();
  };
  const pageObjects = await createPageObjects(bridge);
  createRoot(root).render(
    <Root {...pageObjects}>
      <TimeTrackerWindowContent
        cardId={cardId}
        startTime={Number(query.get('startTime'))}
        onOpenCard={() => timeTracker.openCard(cardId)}
        onStopped={handleStopped}
        // Unlike `timeTracker.close`, this is reported to the main window, which asks whether to stop.
        onClose={() => window.close()}
      />
    </Root>,
  );
}
