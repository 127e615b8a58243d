import { useAtomValue } from 'jotai';
import { type ReactNode, use } from 'react';
import { firstSnapshotAtom, storeClientAtom } from './storeAtoms';

/** Suspends what reads the page's state until that holds the records. */
export function PageStateSyncBoundary({ children }: { children?: ReactNode }) {
  const { promise } = useAtomValue(firstSnapshotAtom);
  // Even a settled promise would show the loader for a moment.
  if (!useAtomValue(storeClientAtom)) use(promise);
  return children;
}
