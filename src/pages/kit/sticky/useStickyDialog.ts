/*
 * Runs a sticky through its states. Opening leads to `maximized`; closing the dialog leads to
 * `minimizing` or `closing` while it animates out, and the end of that animation to `thumbnail` or
 * `closed`.
 */
import { useEffect, useState } from 'react';
import { useStableCallback } from '../hooks/useStableCallback';
import { BackdropModalPhase } from '../modals/useBackdropModalPhase';

export interface StickyEvents {
  /** Called once after the first render. */
  onMount?: (() => void) | undefined;
  onMaximize?: (() => void) | undefined;
  onClose?: ((state: { isMaximized: boolean }) => void) | undefined;
}

type StickyState = 'thumbnail' | 'maximized' | 'minimizing' | 'closing' | 'closed';

/** The state of a sticky. `isFinal` is whether closing its dialog also closes the sticky. */
export function useStickyDialog(
  { onMount, onMaximize, onClose }: StickyEvents,
  { isFinal, isInitiallyOpen }: { isFinal: boolean; isInitiallyOpen: boolean },
) {
  const [state, setState] = useState<StickyState>('thumbnail');
  const open = () => {
    setState('maximized');
    onMaximize?.();
  };
  const close = (isMaximized: boolean) => {
    setState('closed');
    onClose?.({ isMaximized });
  };
  // The state starts as `thumbnail` even when initially open, so `onMaximize` is called after
  // `onMount`.
  const start = useStableCallback(() => {
    onMount?.();
    if (isInitiallyOpen) open();
  });
  useEffect(start, [start]);
  return {
    isClosed: state === 'closed',
    isThumbnailInvisible: state === 'maximized' || state === 'closing',
    open,
    // Skips the animation, as no dialog is open.
    closeThumbnail: () => close(false),
    dialogProps: {
      isVisible: state === 'maximized',
      onClose: () => setState(isFinal ? 'closing' : 'minimizing'),
      onAnimationEnd(phase: BackdropModalPhase) {
        // The end of the opening animation must not change the state, or the dialog would close
        // again.
        if (phase !== BackdropModalPhase.LEAVE) return;
        if (state === 'closing') close(true);
        else setState('thumbnail');
      },
    },
  };
}
