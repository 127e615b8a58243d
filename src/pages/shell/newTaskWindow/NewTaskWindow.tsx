import { useEffect, useState } from 'react';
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

/** One time that the window is shown. */
const createShow = () => ({ id: createGlobalModelId(), now: Date.now() });

/** Starts with an empty form each time the window is shown: a hidden window forgets what was typed. */
export function NewTaskWindow({ bridge: { ipc, newTaskModal }, userSessionStorage }: NewTaskWindowProps) {
  const analytics = useAnalytics();
  const { isLoggedIn } = useAuth();
  const [show, setShow] = useState<ReturnType<typeof createShow> | null>(null);

  useEffect(() => {
    const handleShow = () => {
      // The main window may have changed settings meanwhile.
      userSessionStorage.refresh();
      const next = createShow();
      setShow(next);
      analytics?.track('entered_full_add_task', { extra_str1: 'os_taskbar', extra_str2: next.id });
    };
    const releases = [newTaskModal.onShow(handleShow), newTaskModal.onHide(() => setShow(null))];
    if (newTaskModal.isShown()) handleShow();
    return () => {
      for (const release of releases) release();
    };
  }, [newTaskModal, userSessionStorage, analytics]);

  if (!show || !isLoggedIn) return null;
  return <NewTaskWindowContent key={show.id} now={show.now} onClose={() => ipc.close()} />;
}
