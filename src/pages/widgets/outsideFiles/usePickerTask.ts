import { useEffect } from 'react';
import type { OutsideFile } from '../../data/outsideFiles/OutsideFile';
import { useStableCallback } from '../../kit/hooks/useStableCallback';

/** The props of each store's picker. The callbacks have stable identities. */
export interface PickerProps {
  onPick: (file: OutsideFile) => void;
  onClose: () => void;
  /** Called if the sign-in fails or the picker can't be loaded. */
  onError: (error: unknown) => void;
}

/** Runs `task` once after mounting, and aborts it on unmount. Any failure before that goes to `onError`. */
export function usePickerTask(
  task: (signal: AbortSignal) => Promise<void>,
  onError: PickerProps['onError'],
): void {
  const run = useStableCallback(task);
  useEffect(() => {
    const controller = new AbortController();
    run(controller.signal).catch((error) => {
      if (!controller.signal.aborted) onError(error);
    });
    return () => controller.abort();
  }, [run, onError]);
}
