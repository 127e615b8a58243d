export interface PlainDataCodec {
  encode(value: unknown): string;
  decode(text: string): unknown;
}

/**
 * Creates a JSON-based codec that also preserves maps, sets, undefined and NaN. Long arrays of objects with
 * the same keys are encoded column by column, which makes transferring a whole store much faster.
 *
 * This function's source is injected into pages, so it must not reference anything outside its own body.
 */
export function createPlainDataCodec(): PlainDataCodec {
  /** The encoding of a value that JSON cannot represent: a tag in `$` plus the data for that tag. */
  type Tagged = { $: string; keys?: unknown[]; values?: unknown[]; length?: number };

  // Captured now because a page's scripts could replace these functions later.
  const { parse, stringify } = JSON;

  const MIN_TABLE_ROWS = 8;
  const MAX_TABLE_ROWS = 2000;
  const MAX_DISTINCT_VALUES = 64;

  const isTableRow = (value: unknown): value is Record<string, unknown> =>
    typeof value === 'object' &&
    value !== null &&
    !Array.isArray(value) &&
    !(value instanceof Map) &&
    !(value instanceof Set);

  const isJson = (value: unknown): boolean =>
    typeof value === 'string' ||
    typeof value === 'boolean' ||
    value === null ||
    (typeof value === 'number' && Number.isFinite(value));

  /** Returns the rows' keys if every row has the same keys in the same order. */
  function findSharedKeys(list: readonly unknown[]): string[] | undefined {
    const first = list[0];
    if (list.length < MIN_TABLE_ROWS || !isTableRow(first)) return undefined;
    const shared = Object.keys(first);
    if (shared.length === 0) return undefined;
    for (const row of list) {
      if (!isTableRow(row)) return undefined;
      // Unlike `Object.keys`, this loop allocates nothing.
      let count = 0;
      for (const key in row) if (key !== shared[count++]) return undefined;
      if (count !== shared.length) return undefined;
    }
    return shared;
  }

  function packTable(rows: readonly Record<string, unknown>[], keys: string[]): Tagged {
    const first = keys.map((key) => rows[0]?.[key]);
    /** A column is only built for a field that differs between rows. Most fields don't. */
    const columns: (unknown[] | undefined)[] = keys.map(() => undefined);
    // Iterate row by row, because a separate pass over all rows for each field is much slower.
    for (let index = 0; index < rows.length; index++) {
      const row = rows[index] as Record<string, unknown>;
      let i = 0;
      for (const key in row) {
        const value = row[key];
        const column = columns[i];
        if (column) column.push(value);
        else if (value !== first[i]) columns[i] = [...Array(index).fill(first[i]), value];
        i++;
      }
    }
    return {
      $: 'table',
      length: rows.length,
      keys,
      values: columns.map((column, i) =>
        column ? packColumn(column) : { $: 'same', values: [pack(first[i])] },
      ),
    };
  }

  /** Encodes a column with few distinct values as those values plus one index per row. */
  function packColumn(column: unknown[]): unknown {
    const indexByValue = new Map<unknown, number>();
    const indexes: number[] = [];
    let last: unknown = indexByValue;
    let index: number | undefined;
    for (const value of column) {
      if (value !== last) {
        last = value;
        index = indexByValue.get(value);
        if (index === undefined) {
          if (indexByValue.size === MAX_DISTINCT_VALUES) return packVariedColumn(column);
          index = indexByValue.size;
          indexByValue.set(value, index);
        }
      }
      indexes.push(index as number);
    }
    return { $: 'pick', keys: indexes, values: [...indexByValue.keys()].map(pack) };
  }

  /** Leaves out the nulls of a column of optional objects, so that the objects can form a table. */
  function packVariedColumn(column: unknown[]): unknown {
    const present = column.filter((value) => value !== null);
    if (present.length === column.length || !isTableRow(present[0])) return packList(column);
    const indexes = [...column.keys()].filter((index) => column[index] !== null);
    return { $: 'sparse', length: column.length, keys: indexes, values: packList(present) };
  }

  function packList(list: readonly unknown[]): unknown {
    const keys = findSharedKeys(list);
    if (keys) {
      const parts: Tagged[] = [];
      for (let start = 0; start < list.length; start += MAX_TABLE_ROWS) {
        parts.push(packTable(list.slice(start, start + MAX_TABLE_ROWS) as Record<string, unknown>[], keys));
      }
      return parts.length === 1 ? parts[0] : { $: 'parts', values: parts };
    }
    // Most long arrays are columns of strings and numbers, which need no conversion.
    return list.every(isJson) ? list : list.map(pack);
  }

  function packObject(value: object): unknown {
    const keys = Object.keys(value);
    const values = value as Record<string, unknown>;
    // "$" would be read as a tag and "__proto__" would set the prototype, so keys are listed separately.
    if (keys.includes('$') || keys.includes('__proto__')) {
      return { $: 'object', keys, values: keys.map((key) => pack(values[key])) };
    }
    const packed: Record<string, unknown> = {};
    for (const key of keys) packed[key] = pack(values[key]);
    return packed;
  }

  function pack(value: unknown): unknown {
    if (isJson(value)) return value;
    if (typeof value === 'number') return { $: String(value) };
    if (value === undefined) return { $: 'undefined' };
    if (typeof value !== 'object')
      throw new TypeError(`encodePlainData(): a ${typeof value} is not plain data`);
    if (Array.isArray(value)) return packList(value);
    if (value instanceof Map) {
      return { $: 'map', keys: Array.from(value.keys(), pack), values: packList([...value.values()]) };
    }
    if (value instanceof Set) return { $: 'set', values: packList([...value]) };
    return packObject(value as object);
  }

  function unpackTable({ length = 0, keys = [], values = [] }: Tagged): unknown[] {
    const columns = values.map((column) => {
      const { $: tag, values: distinct = [] } = column as Tagged;
      return tag === 'same' ? { same: unpack(distinct[0]) } : { list: unpack(column) as unknown[] };
    });
    // Copies of one complete row share a hidden class, which is much faster than adding keys one by one.
    const first = parse(`{${keys.map((key) => `${stringify(key)}:null`).join()}}`) as Record<string, unknown>;
    columns.forEach(({ same, list }, i) => {
      first[keys[i] as string] = list ? list[0] : same;
    });
    const rows = Array.from({ length }, () => ({ ...first }));
    columns.forEach(({ list }, i) => {
      const key = keys[i] as string;
      if (list) for (let row = 1; row < length; row++) (rows[row] as typeof first)[key] = list[row];
    });
    return rows;
  }

  function unpackTagged(tagged: Tagged): unknown {
    const { $: tag, keys = [], values = [] } = tagged;
    switch (tag) {
      case 'undefined':
        return undefined;
      case 'table':
        return unpackTable(tagged);
      case 'parts':
        return values.flatMap(unpack);
      case 'pick': {
        const distinct = values.map(unpack);
        return keys.map((index) => distinct[index as number]);
      }
      case 'sparse': {
        const column = Array<unknown>(tagged.length ?? 0).fill(null);
        (unpack(values) as unknown[]).forEach((value, i) => {
          column[keys[i] as number] = value;
        });
        return column;
      }
      case 'map': {
        const list = unpack(values) as unknown[];
        return new Map(keys.map((key, i) => [unpack(key), list[i]]));
      }
      case 'set':
        return new Set(unpack(values) as unknown[]);
      case 'object':
        return Object.fromEntries(keys.map((key, i) => [key, unpack(values[i])]));
      default:
        return Number(tag);
    }
  }

  /** Mutates its argument, which is safe because the value has just been parsed. */
  function unpack(value: unknown): unknown {
    if (typeof value !== 'object' || value === null) return value;
    if (Array.isArray(value)) {
      for (let i = 0; i < value.length; i++) {
        if (typeof value[i] === 'object') value[i] = unpack(value[i]);
      }
      return value;
    }
    if ('$' in value) return unpackTagged(value as Tagged);
    const values = value as Record<string, unknown>;
    for (const key of Object.keys(values)) {
      if (typeof values[key] === 'object') values[key] = unpack(values[key]);
    }
    return values;
  }

  return {
    encode: (value) => stringify(pack(value)),
    decode: (text) => unpack(parse(text)),
  };
}

const codec = createPlainDataCodec();

export const encodePlainData = codec.encode;
export const decodePlainData = codec.decode;
