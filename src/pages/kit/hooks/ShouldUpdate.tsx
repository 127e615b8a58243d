import { memo, type ReactNode } from 'react';

interface ShouldUpdateProps {
  shouldUpdate: boolean;
  children: ReactNode;
}

/** Re-renders its children only while `shouldUpdate` is true. Otherwise it keeps the previous children. */
export const ShouldUpdate = memo(
  ({ children }: ShouldUpdateProps) => children,
  (_, next) => !next.shouldUpdate,
);
