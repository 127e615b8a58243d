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
export class EditBook {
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
        const isExcused = last.value === final || this._wasOvertaken(last, edits, stored);
        return isExcused ? [] : [`${key}: ${client} wrote "${last.value}", but it is "${final}"`];
      });
    });
  }

  private _wasOvertaken(edit: Edit, edits: readonly Edit[], stored: readonly StoredValue[]): boolean {
    const place = stored.findLastIndex(({ value }) => value === edit.value);
    if (place === -1) {
      // Refused: somebody else's value was there first.
      const seenPlace = findSeenPlace(edit, edits, stored);
      return stored.some(({ client }, i) => i > seenPlace && client !== edit.client);
    }
    const next = stored[place + 1];
    const overwriting = edits.find(({ value }) => value === next?.value);
    // Taken, and then changed by somebody who had seen it.
    return (
      overwriting !== undefined &&
      overwriting.client !== edit.client &&
      findSeenPlace(overwriting, edits, stored) >= place
    );
  }
}

/** Where the service had the value that somebody saw before the first of several edits in a row. */
function findSeenPlace(edit: Edit, edits: readonly Edit[], stored: readonly StoredValue[]): number {
  const place = stored.findLastIndex(({ value }) => value === edit.seen);
  if (place !== -1) return place;
  const earlier = edits.find(({ value }) => value === edit.seen);
  return earlier ? findSeenPlace(earlier, edits, stored) : -1;
}
