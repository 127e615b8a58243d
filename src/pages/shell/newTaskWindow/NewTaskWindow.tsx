import { useEffect, useRef, useState } from 'react';
import { createGlobalModelId } from '../../../base/createGlobalModelId';
import type { VelmoDesktopBridge } from '../../../bridge/createVelmoDesktopBridge';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import type { UserSessionStorage } from '../../auth/UserSessionStorage';
import { useAuth } from '../../auth/useAuth';
import { NewTaskWindowContent } from '../../screens/newTask/NewTaskWindowContent';
import type { TypedText } from '../../screens/newTask/NewTaskWindowForm';

interface NewTaskWindowProps {
  bridge: Pick<VelmoDesktopBridge, 'ipc' | 'newTaskModal'>;
  userSessionStorage: UserSessionStorage;
}

const createOpening = () => ({ id: createGlobalModelId(), now: Date.now() });

/**
 * Mounts a new form each time the window is shown. The window hides when it loses the focus, for example because the
 * user looks something up, so the typed text is still there the next time.
 */
export function NewTaskWindow({ bridge: { ipc, newTaskModal }, userSessionStorage }: NewTaskWindowProps) {
  const analytics = useAnalytics();
  const { isLoggedIn } = useAuth();
  const typedText = useRef<TypedText>(null);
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

  useEffect(() => {
    // The next user must not see it.
    if (!isLoggedIn) typedText.current = null;
  }, [isLoggedIn]);

  if (!opening || !isLoggedIn) return null;
  return (
    <NewTaskWindowContent
      key={opening.id}
      now={opening.now}
      typedText={typedText}
      onClose={() => ipc.close()}
    />
  );
}
