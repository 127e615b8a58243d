import { useState } from 'react';
import { captureException } from '../../../model/utils/captureException';

/** Runs one request at a time and keeps its error until the next one. */
export function useSingleRequest() {
  const [state, setState] = useState<{ isRunning: boolean; error?: unknown }>({ isRunning: false });
  return {
    ...state,
    clearError: () => setState(({ isRunning }) => ({ isRunning })),
    async run(work: () => Promise<void>): Promise<void> {
      if (state.isRunning) return;
      setState({ isRunning: true });
      try {
        await work();
        setState({ isRunning: false });
      } catch (error) {
        captureException(error);
        setState({ isRunning: false, error });
      }
    },
  };
}
