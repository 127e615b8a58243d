import { useEffect, useLayoutEffect, useState } from 'react';
import { createGlobalModelId } from '../../../base/createGlobalModelId';
import type { VelmoDesktopBridge } from '../../../bridge/createVelmoDesktopBridge';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import type { UserSessionStorage } from '../../auth/UserSessionStorage';
import { useAuth } from '../../auth/useAuth';
import { NewTaskWindowContent } from '../../screens/newTask/NewTaskWindowContent';

interface NewTaskWindowProps {
  bridge: Pick<VelmoDesktopBridge, 'ipc' | 'newTaskModal'>;
  userSessionStorage: UserSessionStorage;
}

const createOpening = () => ({ id: createGlobalModelId(), now: Date.now() });

/** Mounts an empty form each time the window is about to be shown. Hiding the window discards the typed text. */
export function NewTaskWindow({ bridge: { ipc, newTaskModal }, userSessionStorage }: NewTaskWindowProps) {
  const analytics = useAnalytics();
  const { isLoggedIn } = useAuth();
  const [opening, setOpening] = useState<ReturnType<typeof createOpening> | null>(null);

  useEffect(() => {
    const handleShow = () => {
      // The main window may have changed settings while this window was hidden.
      userSessionStorage.refresh();
      const next = createOpening();
      setOpening(next);
      analytics?.track('entered_full_add_task', { extra_str1: 'os_taskbar', extra_str2: next.id });
    };
    const releases = [newTaskModal.onShow(handleShow), newTaskModal.onHide(() => setOpening(null))];
    if (newTaskModal.isShown()) handleShow();
    return () => {
      for (const release of releases) release();
    };
  }, [newTaskModal, userSessionStorage, analytics]);

  // By now, the form is in the document and its first field has the focus.
  useLayoutEffect(() => {
    if (opening) newTaskModal.reportReady();
  }, [opening, newTaskModal]);

  if (!opening || !isLoggedIn) return null;
  return <NewTaskWindowContent key={opening.id} now={opening.now} onClose={() => ipc.close()} />;
}
