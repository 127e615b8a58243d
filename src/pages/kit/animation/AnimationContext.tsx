import { createContext, type ReactNode, useContext, useEffect, useMemo, useState } from 'react';
import { rafBatch } from '../utils/rafBatch';

/** Tells fields whether something around them still moves: they take the focus only afterwards. */
export interface AnimationState {
  isAnimating: boolean;
}

export const AnimationContext = createContext<AnimationState>({ isAnimating: false });

interface AnimationContextProviderProps {
  isAnimating: boolean;
  /** What the components further out say. */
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

/** Wrap what animates in or out, so that a dialog inside a moving pane waits for both. */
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
