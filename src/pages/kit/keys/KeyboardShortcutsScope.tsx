import { type ReactNode, useContext, useLayoutEffect, useMemo, useState } from 'react';
import type { KeyboardShortcutCombination } from './KeyboardShortcutCombination';
import type { KeyboardShortcutEntry } from './KeyboardShortcutEntry';
import { KeyboardShortcutsContext, KeyboardShortcutsPausedContext } from './KeyboardShortcutsContext';
import type { KeyboardShortcutsRegistrar } from './KeyboardShortcutsRegistry';
import type { ShortcutScope } from './ShortcutScopeTree';

export interface KeyboardShortcutsScopeProps {
  children?: ReactNode;
  /** Memoise this array where possible, because a new array registers the shortcuts again. */
  shortcuts: readonly KeyboardShortcutEntry[];
  /** The default action of these combinations is always prevented, whether or not a shortcut fires. */
  preventDefaultShortcuts?: readonly KeyboardShortcutCombination[];
}

/** Returns a registrar that registers new scopes as descendants of `scope`. */
function createNestedRegistrar(
  outer: KeyboardShortcutsRegistrar,
  scope: ShortcutScope,
): KeyboardShortcutsRegistrar {
  return {
    createId: () => outer.createId(),
    register: (path, inner) => {
      // React runs child effects first, so this scope may not be registered yet.
      outer.register([], scope);
      outer.register([scope.id, ...path], inner);
    },
    unregister: (id) => outer.unregister(id),
    registerShortcuts: (...parameters) => outer.registerShortcuts(...parameters),
    unregisterShortcuts: (id) => outer.unregisterShortcuts(id),
  };
}

/** Registers shortcuts while mounted. Scopes declared by its children are nested under this scope. */
export function KeyboardShortcutsScope({
  type,
  children,
  shortcuts,
  preventDefaultShortcuts,
}: KeyboardShortcutsScopeProps & { type: 'global' | 'global-override' }) {
  const outer = useContext(KeyboardShortcutsContext);
  const isPaused = useContext(KeyboardShortcutsPausedContext);
  const [id] = useState(() => outer?.createId() ?? 0);
  const scope = useMemo((): ShortcutScope => ({ type, id }), [type, id]);
  const registrar = useMemo(() => outer && createNestedRegistrar(outer, scope), [outer, scope]);

  useLayoutEffect(() => {
    if (isPaused) return;
    outer?.register([], scope);
    return () => outer?.unregister(scope.id);
  }, [isPaused, outer, scope]);

  useLayoutEffect(() => {
    if (isPaused) return;
    outer?.registerShortcuts(id, shortcuts, preventDefaultShortcuts);
    return () => outer?.unregisterShortcuts(id);
  }, [isPaused, outer, id, shortcuts, preventDefaultShortcuts]);

  return <KeyboardShortcutsContext value={registrar}>{children}</KeyboardShortcutsContext>;
}
