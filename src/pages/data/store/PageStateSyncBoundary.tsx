import { useAtomValue } from 'jotai';
import { type ReactNode, use } from 'react';
import { firstSnapshotAtom, storeClientAtom } from './storeAtoms';

/** Suspends its children until the record atoms are connected to the store. */
export function PageStateSyncBoundary({ children }: { children?: ReactNode }) {
  const { promise } = useAtomValue(firstSnapshotAtom);
  // Skip `use` once connected: even a resolved promise would show the fallback briefly.
  if (!useAtomValue(storeClientAtom)) use(promise);
  return children;
}
