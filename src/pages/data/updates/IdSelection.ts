/** What is chosen in a picker of tags or people, which may edit several records at once. */
export interface IdSelection {
  /** On all records. */
  readonly selected: ReadonlySet<string>;
  /** On only some of the records. */
  readonly partial: ReadonlySet<string>;
}

function getState({ selected, partial }: IdSelection, id: string): keyof IdSelection | null {
  if (selected.has(id)) return 'selected';
  return partial.has(id) ? 'partial' : null;
}

/**
 * Repeats on `current` what the user changed between `initial` and `chosen`. Saving `chosen` itself would undo
 * what others have added or removed since the picker opened.
 */
export function mergeSelection(chosen: IdSelection, initial: IdSelection, current: IdSelection): IdSelection {
  const merged = { selected: new Set<string>(), partial: new Set<string>() };
  const ids = [...chosen.selected, ...chosen.partial, ...current.selected, ...current.partial];
  for (const id of new Set(ids)) {
    const state = getState(chosen, id);
    const next = state === getState(initial, id) ? getState(current, id) : state;
    if (next) merged[next].add(id);
  }
  return merged;
}
