import { createContext, type ReactNode, useContext, useEffect, useMemo, useState } from 'react';
import { rafBatch } from '../utils/rafBatch';

/** Whether an ancestor is animating. Until the animation has ended, nothing may scroll. */
export interface AnimationState {
  isAnimating: boolean;
}

export const AnimationContext = createContext<AnimationState>({ isAnimating: false });

interface AnimationContextProviderProps {
  isAnimating: boolean;
  /** The value of the enclosing `AnimationContext`. */
  contextIsAnimating: boolean;
  children: ReactNode;
}

export function AnimationContextProvider({
  isAnimating,
  contextIsAnimating,
  children,
}: AnimationContextProviderProps) {
  const [isMoving, setIsMoving] = useState(isAnimating);
  if (isAnimating && !isMoving) setIsMoving(true);

  useEffect(() => {
    if (isAnimating || !isMoving) return;
    return rafBatch(() => setIsMoving(false));
  }, [isAnimating, isMoving]);

  const isAnyAnimating = isMoving || contextIsAnimating;
  const state = useMemo(() => ({ isAnimating: isAnyAnimating }), [isAnyAnimating]);
  return <AnimationContext value={state}>{children}</AnimationContext>;
}

/**
 * Wraps content that animates in or out. Wrappers nest, so the content of a dialog inside a sliding pane
 * counts as animating until both have come to rest.
 */
export function AnimationContextProviderWrapper({
  isAnimating,
  children,
}: {
  isAnimating: boolean;
  children: ReactNode;
}) {
  const outer = useContext(AnimationContext);
  return (
    <AnimationContextProvider isAnimating={isAnimating} contextIsAnimating={outer.isAnimating}>
      {children}
    </AnimationContextProvider>
  );
}
