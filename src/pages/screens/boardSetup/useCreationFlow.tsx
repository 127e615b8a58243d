import { useRef, useState } from 'react';
import { createGlobalModelId } from '../../../base/createGlobalModelId';
import { captureException } from '../../../model/utils/captureException';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { RequestErrorMessage } from '../../data/rest/RequestErrorMessage';
import { briefNotification } from '../../kit/toasts/briefNotification';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';

export interface CreationFlowProps {
  isVisible: boolean;
  /** Also called after the board has been created. */
  onClose: () => void;
  spaceId: string;
}

/**
 * Runs one creation at a time and shows its failure. Call this in a dialog's content: every attempt during one
 * opening then gets the same ID, so a retry after a lost response doesn't create a second board.
 */
export function useCreationFlow() {
  const [id] = useState(() => createGlobalModelId('uuid4'));
  const [isCreating, setIsCreating] = useState(false);
  const isRunning = useRef(false);
  const analytics = useAnalytics();
  const toasts = useMiniToastNotifications();

  async function run(create: (id: string) => Promise<void>): Promise<void> {
    if (isRunning.current) return;
    isRunning.current = true;
    analytics?.track('added_board');
    setIsCreating(true);
    try {
      await create(id);
    } catch (error) {
      captureException(error);
      toasts.set(briefNotification('ERROR', <RequestErrorMessage error={error} />));
    } finally {
      isRunning.current = false;
      setIsCreating(false);
    }
  }

  return { isCreating, run };
}
