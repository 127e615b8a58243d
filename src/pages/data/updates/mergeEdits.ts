import { isEqual, isPlainObject, union } from 'es-toolkit';

interface Element {
  readonly id: string;
}

interface MergedEdits<Value> {
  readonly merged: Value;
  /** The other member's values that the user's own edits replace in `merged`, by path, such as "config.name". */
  readonly conflicts: ReadonlyMap<string, unknown>;
}

/**
 * Combines what two members have made of the same object. Objects are merged by key and lists by the IDs of their
 * elements. An element that one member deleted stays if the other has edited it.
 */
export function mergeEdits<Value>(base: unknown, mine: Value, theirs: unknown): MergedEdits<Value> {
  const conflicts = new Map<string, unknown>();

  function merge(before: unknown, own: unknown, other: unknown, path: string): unknown {
    if (isEqual(own, other) || isEqual(other, before)) return own;
    if (isEqual(own, before)) return other;
    if (isPlainObject(own) && isPlainObject(other)) {
      const old = isPlainObject(before) ? before : {};
      const keys = union(Object.keys(own), Object.keys(other)) as string[];
      const entries = keys.map((key) => [
        key,
        merge(old[key], own[key], other[key], path ? `${path}.${key}` : key),
      ]);
      return Object.fromEntries(entries.filter(([, value]) => value !== undefined));
    }
    if (isElementList(own) && isElementList(other))
      return mergeLists(isElementList(before) ? before : [], own, other, path);
    conflicts.set(path, other);
    return own;
  }

  function mergeLists(
    before: readonly Element[],
    own: readonly Element[],
    other: readonly Element[],
    path: string,
  ): readonly unknown[] {
    const find = (list: readonly Element[], id: string) => list.find((element) => element.id === id);
    const hasMoved = !isEqual(
      own.map(({ id }) => id).filter((id) => find(before, id)),
      before.map(({ id }) => id).filter((id) => find(own, id)),
    );
    const ids = hasMoved ? mergeOrder(own, other) : mergeOrder(other, own);
    return ids.flatMap((id) => {
      const [old, left, right] = [find(before, id), find(own, id), find(other, id)];
      if (left && right) return [merge(old, left, right, `${path}.${id}`)];
      const remaining = left ?? right;
      return old && isEqual(remaining, old) ? [] : [remaining];
    });
  }

  return { merged: merge(base, mine, theirs, '') as Value, conflicts };
}

/** Returns the IDs of both lists in the order of the first. Each other ID follows its predecessor in the second. */
function mergeOrder(first: readonly Element[], second: readonly Element[]): string[] {
  const ids = first.map(({ id }) => id);
  for (const [index, { id }] of second.entries()) {
    if (!ids.includes(id)) ids.splice(ids.indexOf(second[index - 1]?.id ?? '') + 1, 0, id);
  }
  return ids;
}

function isElementList(value: unknown): value is readonly Element[] {
  return Array.isArray(value) && value.every((element) => typeof element?.id === 'string');
}
