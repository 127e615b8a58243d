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
  /** The `isVisible` prop of the previous render. */
  isVisible: boolean;
}

export interface AnimatedInOutRenderArgument {
  /** Spread these onto the animated element, so that the end of its animation ends the phase. */
  props: { onAnimationEnd: (event: AnimationEvent) => void } | null;
  isPreEntering: boolean;
  isEntering: boolean;
  isLeaving: boolean;
}

export interface AnimatedInOutProps {
  isVisible: boolean;
  /** Renders the content for one frame before the enter animation starts. */
  hasPreEntering?: boolean | undefined;
  render: (argument: AnimatedInOutRenderArgument) => ReactNode;
  /** Called when the entering phase ends, whether the animation finished or was interrupted. */
  onEnter?: (() => void) | undefined;
  onLeave?: (() => void) | undefined;
}

function endPhase(state: State, phase: Phase): State {
  // Ignore a late event from a phase that has already ended.
  if (state.phase !== phase) return state;
  if (phase === 'preEntering') return { ...state, phase: 'entering' };
  return { ...state, phase: 'idle', isMounted: phase === 'entering' };
}

/**
 * Keeps content mounted while it animates in and out. The content supplies the CSS animations: `render`
 * receives the current phase and sets the matching classes.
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
  useEndWhileHidden(isMoving && phase, end);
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
