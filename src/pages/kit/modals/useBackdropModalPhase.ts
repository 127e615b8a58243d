import { type AnimationEvent, useEffect, useState } from 'react';
import { useEndWhileHidden } from '../animation/useEndWhileHidden';
import { rafBatch } from '../utils/rafBatch';
import type { Offset } from './getElementOffsetFromViewportCenter';

export const BackdropModalPhase = { NONE: 0, PRE_ENTER: 1, ENTER: 2, LEAVE: 3 } as const;
export type BackdropModalPhase = (typeof BackdropModalPhase)[keyof typeof BackdropModalPhase];

const { NONE, PRE_ENTER, ENTER, LEAVE } = BackdropModalPhase;

interface PhaseState {
  phase: BackdropModalPhase;
  /** Stays true until the leave animation has ended. */
  isRendered: boolean;
  /** The `isVisible` prop of the previous render. */
  isVisible: boolean;
  /** When the dialog began to enter, in the time of `performance.now()`. */
  enterTime: number;
  /** The offset that the dialog animates from, or null if it only fades in. */
  enterPosition: Offset | null;
  /** Distinguishes the openings, so that a dialog that reopens while it is leaving starts afresh. */
  openCount: number;
}

const HIDDEN: PhaseState = {
  phase: NONE,
  isRendered: false,
  isVisible: false,
  enterTime: 0,
  enterPosition: null,
  openCount: 0,
};

/**
 * Tracks a dialog's phase as it enters, stays open and leaves. Without `getEnterPosition` there is nothing to measure
 * first, so the dialog enters in its first frame.
 */
export function useBackdropModalPhase(
  isVisible: boolean,
  getEnterPosition: (() => Offset | null) | undefined,
  onAnimationEnd: ((phase: BackdropModalPhase) => void) | undefined,
) {
  const [state, setState] = useState(HIDDEN);
  if (isVisible !== state.isVisible) {
    const opening = {
      phase: getEnterPosition ? PRE_ENTER : ENTER,
      isRendered: true,
      isVisible,
      // For the user, the dialog begins to open with the click, before the page has rendered it.
      enterTime: window.event?.timeStamp ?? performance.now(),
      enterPosition: null,
      openCount: state.openCount + 1,
    };
    setState(isVisible ? opening : { ...state, phase: LEAVE, isVisible });
  }
  const { phase } = state;

  // biome-ignore lint/correctness/useExhaustiveDependencies: runs once each time the dialog opens
  useEffect(() => {
    if (phase !== PRE_ENTER) return;
    let cancel = rafBatch(() => {
      cancel = rafBatch(() => {
        const enterPosition = getEnterPosition?.() ?? null;
        setState((current) => ({ ...current, phase: ENTER, enterTime: performance.now(), enterPosition }));
      });
    });
    return () => cancel();
  }, [phase]);

  const isAnimating = phase === ENTER || phase === LEAVE;
  const end = () => {
    if (!isAnimating) return;
    onAnimationEnd?.(phase);
    setState((current) =>
      current.phase === phase ? { ...current, phase: NONE, isRendered: phase === ENTER } : current,
    );
  };
  useEndWhileHidden(isAnimating && phase, end);

  return {
    ...state,
    isEntering: phase === ENTER,
    isLeaving: phase === LEAVE,
    handleAnimationEnd(event: AnimationEvent) {
      if (event.target === event.currentTarget) end();
    },
  };
}
