interface WithId {
  readonly id: string;
}

/** The changed records by id; null stands for one that is gone. */
export type RecordChanges<T> = ReadonlyMap<string, T | null>;

/**
 * Records by id, in the store's order, that never change: a change gives another one.
 * Both share their index, so that one edit among thousands costs next to nothing.
 */
export class SharedRecords<T extends WithId> implements ReadonlyMap<string, T> {
  static from<T extends WithId>(records: Iterable<T>): SharedRecords<T> {
    const slots = [...records];
    return new SharedRecords(new Map(slots.map(({ id }, place) => [id, place])), slots, slots.length);
  }

  private _list: readonly T[] | undefined;

  private constructor(
    /** The place of each record that this one or any later one has held. */
    private readonly _places: Map<string, number>,
    private readonly _slots: readonly (T | undefined)[],
    readonly size: number,
  ) {}

  /** The same object all the time. */
  get list(): readonly T[] {
    this._list ??=
      this.size === this._slots.length
        ? (this._slots as readonly T[])
        : this._slots.filter((record) => record !== undefined);
    return this._list;
  }

  /** The same object back when the changes say nothing new. */
  with(changes: RecordChanges<T>): SharedRecords<T> {
    let slots: (T | undefined)[] | undefined;
    let { size } = this;
    for (const [id, change] of changes) {
      const next = change ?? undefined;
      const last = this.get(id);
      if (last === next) continue;
      slots ??= this._slots.slice();
      let place = this._places.get(id);
      if (place === undefined) {
        place = this._places.size;
        this._places.set(id, place);
      }
      slots[place] = next;
      size += Number(next !== undefined) - Number(last !== undefined);
    }
    return slots ? new SharedRecords(this._places, slots, size) : this;
  }

  get(id: string): T | undefined {
    const place = this._places.get(id);
    return place === undefined ? undefined : this._slots[place];
  }

  has(id: string): boolean {
    return this.get(id) !== undefined;
  }

  forEach(callback: (record: T, id: string, records: ReadonlyMap<string, T>) => void): void {
    for (const record of this.list) callback(record, record.id, this);
  }

  *keys(): Generator<string, undefined> {
    for (const { id } of this.list) yield id;
  }

  values(): ArrayIterator<T> {
    return this.list.values();
  }

  *entries(): Generator<[string, T], undefined> {
    for (const record of this.list) yield [record.id, record];
  }

  [Symbol.iterator](): Generator<[string, T], undefined> {
    return this.entries();
  }
}
