import { useAtomValue, useSetAtom } from 'jotai';
import { useHydrateAtoms } from 'jotai/utils';
import { type ReactNode, useLayoutEffect, useRef } from 'react';
import { mapKinds } from '../../../model/store/mapKinds';
import type { SyncChanges } from './SyncChanges';
import { useSyncContext } from './SyncContext';
import { applyStoreEventAtom, firstSnapshotAtom, storeClientAtom } from './storeAtoms';

const NO_CHANGES = mapKinds(() => new Map()) as unknown as SyncChanges;

/** Keeps the records' cells in step with the store. */
export function SyncPageStateWithStore({ children }: { children?: ReactNode }) {
  const client = useSyncContext();
  // The first screens read the cells before any effect has run.
  useHydrateAtoms([[storeClientAtom, client]]);
  useAtomValue(firstSnapshotAtom).resolve();

  const renderedVersion = useRef(client.read().updateVersion);
  const setClient = useSetAtom(storeClientAtom);
  const follow = useSetAtom(applyStoreEventAtom);
  useLayoutEffect(() => {
    setClient(client);
    const { updateVersion } = client.read();
    // Something came in between the first drawing and now.
    if (updateVersion !== renderedVersion.current) {
      follow({ type: 'any-update', updateVersion, config: { shouldReset: true }, changes: NO_CHANGES });
    }
    return client.onAnyUpdate(follow);
  }, [client, follow, setClient]);
  return children;
}
