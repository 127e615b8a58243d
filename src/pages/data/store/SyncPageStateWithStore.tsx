import { useAtomValue, useSetAtom } from 'jotai';
import { useHydrateAtoms } from 'jotai/utils';
import { type ReactNode, useLayoutEffect, useRef } from 'react';
import { mapKinds } from '../../../model/store/mapKinds';
import type { SyncChanges } from './SyncChanges';
import { useSyncContext } from './SyncContext';
import { applyStoreEventAtom, firstSnapshotAtom, storeClientAtom } from './storeAtoms';

const NO_CHANGES = mapKinds<SyncChanges>(() => new Map());

/** Connects the record atoms to the store and invalidates them when records change. */
export function SyncPageStateWithStore({ children }: { children?: ReactNode }) {
  const client = useSyncContext();
  // Hydrate during render, because the children read the atoms before any effect has run.
  useHydrateAtoms([[storeClientAtom, client]]);
  useAtomValue(firstSnapshotAtom).resolve();

  const renderedVersion = useRef(client.read().updateVersion);
  const setClient = useSetAtom(storeClientAtom);
  const applyEvent = useSetAtom(applyStoreEventAtom);
  useLayoutEffect(() => {
    setClient(client);
    const { updateVersion } = client.read();
    // The store changed between the first render and this effect, so invalidate all atoms.
    if (updateVersion !== renderedVersion.current) {
      applyEvent({ type: 'any-update', updateVersion, config: { shouldReset: true }, changes: NO_CHANGES });
    }
    return client.onAnyUpdate(applyEvent);
  }, [client, applyEvent, setClient]);
  return children;
}
