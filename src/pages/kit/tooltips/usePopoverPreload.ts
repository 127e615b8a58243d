import { useEffect } from 'react';
import { logErrorBound } from '../../../base/logError';
import { placementModule } from './useTooltipPosition';

const FIRST_INPUT_EVENTS = ['pointermove', 'keydown'] as const;

/** Loads what popovers need at the user's first input, so that the first popover appears without a delay. */
export function usePopoverPreload(): void {
  useEffect(() => {
    const controller = new AbortController();
    const preload = () => {
      controller.abort();
      // The popover itself tries again and shows a failure.
      placementModule.load().catch(logErrorBound('usePopoverPreload()'));
    };
    for (const type of FIRST_INPUT_EVENTS) {
      window.addEventListener(type, preload, { capture: true, signal: controller.signal });
    }
    return () => controller.abort();
  }, []);
}
