interface Edit {
  client: string;
  value: unknown;
  /** The value that the user saw before the edit. */
  seen: unknown;
}

interface StoredValue {
  value: unknown;
  /** Undefined if the service itself wrote the value. */
  client: string | undefined;
}

/**
 * Logs every value that users wrote and every value that the service stored. Written values must be unique.
 */
export class EditLog {
  private readonly _edits = new Map<string, Edit[]>();
  private readonly _stored = new Map<string, StoredValue[]>();

  addEdit(key: string, edit: Edit): void {
    this._edits.set(key, [...(this._edits.get(key) ?? []), edit]);
  }

  addStored(key: string, value: StoredValue): void {
    this._stored.set(key, [...(this._stored.get(key) ?? []), value]);
  }

  /** Describes each client's last edit of a field that was lost without a legitimate conflict. */
  findLostEdits(): string[] {
    return [...this._edits].flatMap(([key, edits]) => {
      const stored = this._stored.get(key) ?? [];
      const final = stored.at(-1)?.value;
      const clients = new Set(edits.map(({ client }) => client));
      return [...clients].flatMap((client) => {
        const last = edits.findLast((edit) => edit.client === client) as Edit;
        const isExpected = last.value === final || this._lostToAnotherClient(last, edits, stored);
        return isExpected ? [] : [`${key}: ${client} wrote "${last.value}", but it is "${final}"`];
      });
    });
  }

  private _lostToAnotherClient(edit: Edit, edits: readonly Edit[], stored: readonly StoredValue[]): boolean {
    const index = stored.findLastIndex(({ value }) => value === edit.value);
    if (index === -1) {
      // The edit was never stored. That is correct only if another client changed the field first.
      const seenIndex = findSeenIndex(edit, edits, stored);
      return stored.some(({ client }, i) => i > seenIndex && client !== edit.client);
    }
    const next = stored[index + 1];
    const overwriting = edits.find(({ value }) => value === next?.value);
    // The edit was stored. Only another client that had seen it may overwrite it.
    return (
      overwriting !== undefined &&
      overwriting.client !== edit.client &&
      findSeenIndex(overwriting, edits, stored) >= index
    );
  }
}

/** Returns the index in `stored` of the value that an edit, or a chain of unsynced edits, was based on. */
function findSeenIndex(edit: Edit, edits: readonly Edit[], stored: readonly StoredValue[]): number {
  const index = stored.findLastIndex(({ value }) => value === edit.seen);
  if (index !== -1) return index;
  const earlier = edits.find(({ value }) => value === edit.seen);
  return earlier ? findSeenIndex(earlier, edits, stored) : -1;
}
