import { chunk } from 'es-toolkit';

/** A change copies one page of the records, and the list of the pages. */
const PAGE_SIZE = 256;

type Page<T> = readonly (T | undefined)[];

interface WithId {
  readonly id: string;
}

/** The changed records by id; null stands for one that is gone. */
export type RecordChanges<T> = ReadonlyMap<string, T | null>;

/**
 * Records by id, in the store's order, that never change: a change gives another one.
 * Both share their index and all other pages, so that one edit among thousands costs next to nothing.
 */
export class SharedRecords<T extends WithId> implements ReadonlyMap<string, T> {
  static from<T extends WithId>(records: Iterable<T>): SharedRecords<T> {
    const list = [...records];
    const places = new Map(list.map(({ id }, place) => [id, place]));
    return new SharedRecords(places, chunk(list, PAGE_SIZE), list.length);
  }

  private _list: readonly T[] | undefined;

  private constructor(
    /** The place of each record that this one or any later one has held. */
    private readonly _places: Map<string, number>,
    private readonly _pages: readonly (Page<T> | undefined)[],
    readonly size: number,
  ) {}

  /** The same object all the time. */
  get list(): readonly T[] {
    if (!this._list) {
      const list: T[] = [];
      for (const page of this._pages) for (const record of page ?? []) if (record) list.push(record);
      this._list = list;
    }
    return this._list;
  }

  /** The same object back when the changes say nothing new. */
  with(changes: RecordChanges<T>): SharedRecords<T> {
    const copies = new Map<number, (T | undefined)[]>();
    let { size } = this;
    for (const [id, change] of changes) {
      const next = change ?? undefined;
      const last = this.get(id);
      if (last === next) continue;
      let place = this._places.get(id);
      if (place === undefined) {
        place = this._places.size;
        this._places.set(id, place);
      }
      const number = Math.floor(place / PAGE_SIZE);
      const page = copies.get(number) ?? [...(this._pages[number] ?? [])];
      page[place % PAGE_SIZE] = next;
      copies.set(number, page);
      size += Number(next !== undefined) - Number(last !== undefined);
    }
    if (copies.size === 0) return this;
    const pages = [...this._pages];
    for (const [number, page] of copies) pages[number] = page;
    return new SharedRecords(this._places, pages, size);
  }

  get(id: string): T | undefined {
    const place = this._places.get(id);
    return place === undefined ? undefined : this._pages[Math.floor(place / PAGE_SIZE)]?.[place % PAGE_SIZE];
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
