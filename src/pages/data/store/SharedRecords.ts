import { chunk } from 'es-toolkit';

/** The number of records per page. A change copies only the affected page and the array of pages. */
const PAGE_SIZE = 256;

type Page<T> = readonly (T | undefined)[];

interface WithId {
  readonly id: string;
}

/** Changed records by ID. Null marks a removed record. */
export type RecordChanges<T> = ReadonlyMap<string, T | null>;

/**
 * An immutable map of records by ID, in insertion order. `with` returns a new version that shares the index
 * and all unchanged pages with the old one, so editing one record among thousands is cheap.
 */
export class SharedRecords<T extends WithId> implements ReadonlyMap<string, T> {
  static from<T extends WithId>(records: Iterable<T>): SharedRecords<T> {
    const list = [...records];
    const slots = new Map(list.map(({ id }, slot) => [id, slot]));
    return new SharedRecords(slots, chunk(list, PAGE_SIZE), list.length);
  }

  private _list: readonly T[] | undefined;

  private constructor(
    /** The slot of each record ID. All versions share this map, and entries are only ever added. */
    private readonly _slots: Map<string, number>,
    private readonly _pages: readonly (Page<T> | undefined)[],
    readonly size: number,
  ) {}

  /** Computed on first access and then cached. */
  get list(): readonly T[] {
    if (!this._list) {
      const list: T[] = [];
      for (const page of this._pages) for (const record of page ?? []) if (record) list.push(record);
      this._list = list;
    }
    return this._list;
  }

  /** Returns a new version with the changes applied, or this version if they change nothing. */
  with(changes: RecordChanges<T>): SharedRecords<T> {
    const copies = new Map<number, (T | undefined)[]>();
    let { size } = this;
    for (const [id, change] of changes) {
      const next = change ?? undefined;
      const last = this.get(id);
      if (last === next) continue;
      let slot = this._slots.get(id);
      if (slot === undefined) {
        slot = this._slots.size;
        this._slots.set(id, slot);
      }
      const pageIndex = Math.floor(slot / PAGE_SIZE);
      const page = copies.get(pageIndex) ?? [...(this._pages[pageIndex] ?? [])];
      page[slot % PAGE_SIZE] = next;
      copies.set(pageIndex, page);
      size += Number(next !== undefined) - Number(last !== undefined);
    }
    if (copies.size === 0) return this;
    const pages = [...this._pages];
    for (const [pageIndex, page] of copies) pages[pageIndex] = page;
    return new SharedRecords(this._slots, pages, size);
  }

  /** Returns the records that `other` lacks or holds in another version. Shared pages are skipped. */
  subtract(other: SharedRecords<T>): T[] {
    return this._pages.flatMap((page, index) =>
      page === other._pages[index]
        ? []
        : (page ?? []).filter((record): record is T => !!record && other.get(record.id) !== record),
    );
  }

  get(id: string): T | undefined {
    const slot = this._slots.get(id);
    return slot === undefined ? undefined : this._pages[Math.floor(slot / PAGE_SIZE)]?.[slot % PAGE_SIZE];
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
