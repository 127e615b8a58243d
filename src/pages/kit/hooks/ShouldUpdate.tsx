import { memo, type ReactNode } from 'react';

interface ShouldUpdateProps {
  shouldUpdate: boolean;
  children: ReactNode;
}

/** Draws its children anew only while `shouldUpdate` is true, and keeps the last drawing otherwise. */
export const ShouldUpdate = memo(
  ({ children }: ShouldUpdateProps) => children,
  (_, next) => !next.shouldUpdate,
);
