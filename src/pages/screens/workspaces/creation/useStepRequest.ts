import { useRef, useState } from 'react';
import type { MessageId } from '../../../../i18n/MessageId';
import { useRequestErrorToast } from '../useRequestErrorToast';

/** Runs a step's requests one attempt at a time. After a failure it shows a toast and allows the next attempt. */
export function useStepRequest(errorId: MessageId) {
  const showError = useRequestErrorToast();
  const [isBusy, setIsBusy] = useState(false);
  const isRunning = useRef(false);
  const run = async (request: () => Promise<void>) => {
    if (isRunning.current) return;
    isRunning.current = true;
    setIsBusy(true);
    try {
      await request();
    } catch (error) {
      showError(error, errorId);
    } finally {
      isRunning.current = false;
      setIsBusy(false);
    }
  };
  return { isBusy, run };
}
