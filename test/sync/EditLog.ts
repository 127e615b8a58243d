interface Edit {
  client: string;
  value: unknown;
  /** What the person saw before. */
  seen: unknown;
}

interface StoredValue {
  value: unknown;
  /** Absent when the service wrote it itself. */
  client: string | undefined;
}

/** Knows every value that people wrote, and every value that the service held. All written values differ. */
export class EditLog {
  private readonly _edits = new Map<string, Edit[]>();
  private readonly _stored = new Map<string, StoredValue[]>();

  addEdit(key: string, edit: Edit): void {
    this._edits.set(key, [...(this._edits.get(key) ?? []), edit]);
  }

  addStored(key: string, value: StoredValue): void {
    this._stored.set(key, [...(this._stored.get(key) ?? []), value]);
  }

  /** Last words of a client that are gone though nobody else was first. */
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
      // Refused: somebody else's value was there first.
      const seenIndex = findSeenIndex(edit, edits, stored);
      return stored.some(({ client }, i) => i > seenIndex && client !== edit.client);
    }
    const next = stored[index + 1];
    const overwriting = edits.find(({ value }) => value === next?.value);
    // Taken, and then changed by somebody who had seen it.
    return (
      overwriting !== undefined &&
      overwriting.client !== edit.client &&
      findSeenIndex(overwriting, edits, stored) >= index
    );
  }
}

/** Where the service had the value that somebody saw before the first of several edits in a row. */
function findSeenIndex(edit: Edit, edits: readonly Edit[], stored: readonly StoredValue[]): number {
  const index = stored.findLastIndex(({ value }) => value === edit.seen);
  if (index !== -1) return index;
  const earlier = edits.find(({ value }) => value === edit.seen);
  return earlier ? findSeenIndex(earlier, edits, stored) : -1;
}
