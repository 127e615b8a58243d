import { type AnimationEvent, type ReactNode, useEffect, useLayoutEffect, useState } from 'react';
import { usePreviousValue } from '../hooks/usePreviousValue';
import { rafBatch } from '../utils/rafBatch';
import { AnimationContextProviderWrapper } from './AnimationContext';
import { useEndWhileHidden } from './useEndWhileHidden';

type Phase = 'idle' | 'preEntering' | 'entering' | 'leaving';

interface State {
  phase: Phase;
  /** Stays true until the leave animation has ended. */
  isMounted: boolean;
  /** The property of the last rendering. */
  isVisible: boolean;
}

export interface AnimatedInOutRenderArgument {
  /** Spread them on the element that animates: the end of its animation ends the phase. */
  props: { onAnimationEnd: (event: AnimationEvent) => void } | null;
  isPreEntering: boolean;
  isEntering: boolean;
  isLeaving: boolean;
}

export interface AnimatedInOutProps {
  isVisible: boolean;
  /** Draws what appears once before its enter animation starts. */
  hasPreEntering?: boolean | undefined;
  render: (argument: AnimatedInOutRenderArgument) => ReactNode;
  /** The entering phase is over, whether its animation ended or something cut it short. */
  onEnter?: (() => void) | undefined;
  onLeave?: (() => void) | undefined;
}

function endPhase(state: State, phase: Phase): State {
  // An end that comes late belongs to a phase that is over.
  if (state.phase !== phase) return state;
  if (phase === 'preEntering') return { ...state, phase: 'entering' };
  return { ...state, phase: 'idle', isMounted: phase === 'entering' };
}

/**
 * Keeps content mounted while it animates in and out. The content's own style animations move it:
 * `render` learns the phase and sets the classes.
 */
export function AnimatedInOut({ isVisible, hasPreEntering, render, onEnter, onLeave }: AnimatedInOutProps) {
  const [state, setState] = useState<State>({ phase: 'idle', isMounted: isVisible, isVisible });
  const { phase, isMounted } = state;
  if (isVisible !== state.isVisible) {
    const enteringPhase = hasPreEntering ? 'preEntering' : 'entering';
    setState({ phase: isVisible ? enteringPhase : 'leaving', isMounted: true, isVisible });
  }

  const previousPhase = usePreviousValue(phase, phase);
  useLayoutEffect(() => {
    if (previousPhase === phase) return;
    if (previousPhase === 'entering') onEnter?.();
    if (previousPhase === 'leaving') onLeave?.();
  });

  const end = () => setState((current) => endPhase(current, phase));
  const isMoving = phase === 'entering' || phase === 'leaving';
  useEndWhileHidden(isMoving, end);
  useEffect(() => {
    if (phase !== 'preEntering') return;
    return rafBatch(() => setState((current) => endPhase(current, phase)));
  }, [phase]);

  if (!isMounted) return null;
  const handleAnimationEnd = (event: AnimationEvent) => {
    if (event.target === event.currentTarget) end();
  };
  return (
    <AnimationContextProviderWrapper isAnimating={phase !== 'idle'}>
      {render({
        props: isMoving ? { onAnimationEnd: handleAnimationEnd } : null,
        isPreEntering: phase === 'preEntering',
        isEntering: phase === 'entering',
        isLeaving: phase === 'leaving',
      })}
    </AnimationContextProviderWrapper>
  );
}
