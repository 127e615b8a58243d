/*
 * Keeps a tree of scopes beside maps from scope ID to shortcuts, and flattens the two into one
 * priority list on demand. The tree decides the order and the maps supply the content, joined by
 * ID. Changes drop the cached list, and the next read of `active` rebuilds it.
 */
import { filterMutableArray } from '../../../base/filterMutableArray';
import { type KeyboardShortcutCombination, NULL_KEYBOARD_SHORTCUT } from './KeyboardShortcutCombination';
import type { KeyboardShortcutEntry } from './KeyboardShortcutEntry';

export type ShortcutScope =
  | { readonly type: 'global' | 'global-override'; readonly id: number }
  /** The shortcuts of this scope fire only while the focus is inside `element`. */
  | { readonly type: 'scoped'; readonly id: number; readonly element: Element | null };

interface ScopeNode {
  /**
   * Undefined for the root, which only holds the top-level scopes.
   */
  readonly scope: ShortcutScope | undefined;
  readonly parent: ScopeNode | undefined;
  readonly children: ScopeNode[];
}

export interface ActiveShortcut {
  readonly scope: ShortcutScope;
  readonly entry: KeyboardShortcutEntry;
}

interface ActiveShortcuts {
  readonly entries: readonly ActiveShortcut[];
  readonly preventDefaults: readonly KeyboardShortcutCombination[];
}

/** Stores a page's scopes and their shortcuts, nested in the same way as the components that declare them. */
export class ShortcutScopeTree {
  private readonly _root: ScopeNode = { scope: undefined, parent: undefined, children: [] };
  private readonly _nodes = new Map<number, ScopeNode>();
  private readonly _entries = new Map<number, readonly KeyboardShortcutEntry[]>();
  private readonly _preventDefaults = new Map<number, readonly KeyboardShortcutCombination[]>();
  private _active: ActiveShortcuts | undefined;

  /** The enabled shortcuts in priority order: the newest and innermost scope comes first. */
  get active(): ActiveShortcuts {
    if (!this._active) {
      // While a "global-override" scope exists in the tree, the list starts there instead of at
      // the root, so only that scope and its descendants contribute shortcuts.
      const scopes = [...listScopes(findOverride(this._root) ?? this._root)];
      this._active = {
        entries: scopes.flatMap((scope) =>
          (this._entries.get(scope.id) ?? []).map((entry) => ({ scope, entry })),
        ),
        preventDefaults: scopes.flatMap((scope) => this._preventDefaults.get(scope.id) ?? []),
      };
    }
    return this._active;
  }

  /**
   * Adds the scope under the parent that `path` (a list of scope IDs) leads to. An empty path is the root.
   */
  add(path: readonly number[], scope: ShortcutScope): void {
    // A repeated ID is ignored, so the first registration keeps its place. A scoped entry without
    // an element is not registered either, which leaves its ID free for a later call that has one.
    if (this._nodes.has(scope.id) || (scope.type === 'scoped' && !scope.element)) return;
    // The path [1, 4] leads from the root to its child 1 and then to that node's child 4.
    const parent = path.reduce<ScopeNode | undefined>(
      (node, id) => node?.children.find((child) => child.scope?.id === id),
      this._root,
    );
    const node: ScopeNode = { scope, parent, children: [] };
    parent?.children.push(node);
    this._nodes.set(scope.id, node);
    this._active = undefined;
  }

  remove(id: number): void {
    const node = this._nodes.get(id);
    if (!node) return;
    if (node.parent) filterMutableArray(node.parent.children, (child) => child !== node);
    // Frees the IDs of the whole detached subtree, so that `add` accepts them again.
    for (const scope of listScopes(node)) this._nodes.delete(scope.id);
    this.clearShortcuts(id);
  }

  setShortcuts(
    id: number,
    entries: readonly KeyboardShortcutEntry[],
    preventDefaults: readonly KeyboardShortcutCombination[] = [],
  ): void {
    // Replaces the scope's earlier list. The ID need not be in the tree yet: the entries wait here
    // and become active once the scope is added.
    this._entries.set(
      id,
      entries.filter(([combination]) => combination !== NULL_KEYBOARD_SHORTCUT),
    );
    this._preventDefaults.set(id, preventDefaults);
    this._active = undefined;
  }

  clearShortcuts(id: number): void {
    this._entries.delete(id);
    this._preventDefaults.delete(id);
    this._active = undefined;
  }

  clear(): void {
    this._root.children.length = 0;
    this._nodes.clear();
    this._entries.clear();
    this._preventDefaults.clear();
    this._active = undefined;
  }
}

/**
 * Children come before their parent, and newer siblings before older ones. If A and then B were
 * added, and B contains C, the order is C, B, A.
 */
function* listScopes(node: ScopeNode): Generator<ShortcutScope> {
  for (const child of node.children.toReversed()) yield* listScopes(child);
  if (node.scope) yield node.scope;
}

/**
 * Searches the children before the node itself, so an override nested in another one wins.
 */
function findOverride(node: ScopeNode): ScopeNode | undefined {
  for (const child of node.children.toReversed()) {
    const found = findOverride(child);
    if (found) return found;
  }
  return node.scope?.type === 'global-override' ? node : undefined;
}
