import { type ReactNode, useContext, useLayoutEffect, useMemo, useState } from 'react';
import type { KeyboardShortcutCombination } from './KeyboardShortcutCombination';
import type { KeyboardShortcutEntry } from './KeyboardShortcutEntry';
import { KeyboardShortcutsContext, KeyboardShortcutsPausedContext } from './KeyboardShortcutsContext';
import type { KeyboardShortcutsRegistrar } from './KeyboardShortcutsRegistry';
import type { ShortcutScope } from './ShortcutScopeTree';

export interface KeyboardShortcutsScopeProps {
  children?: ReactNode;
  /** Keep the list stable where you can: a new one is registered anew. */
  shortcuts: readonly KeyboardShortcutEntry[];
  /** Their key-downs lose their default action, whether or not an entry fires. */
  preventDefaultShortcuts?: readonly KeyboardShortcutCombination[];
}

/** Registers into the scope's own part of the tree. */
function createView(outer: KeyboardShortcutsRegistrar, scope: ShortcutScope): KeyboardShortcutsRegistrar {
  return {
    createId: () => outer.createId(),
    register: (path, inner) => {
      // Effects run from the inside out: the inner scopes come first.
      outer.register([], scope);
      outer.register([scope.id, ...path], inner);
    },
    unregister: (id) => outer.unregister(id),
    registerShortcuts: (...parameters) => outer.registerShortcuts(...parameters),
    unregisterShortcuts: (id) => outer.unregisterShortcuts(id),
  };
}

/** Declares shortcuts for as long as it is shown, and nests what its children declare below them. */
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
  const view = useMemo(() => outer && createView(outer, scope), [outer, scope]);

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

  return <KeyboardShortcutsContext value={view}>{children}</KeyboardShortcutsContext>;
}
