/** A sort key made of chunks of four lower-case hex digits. Null, undefined and "" mean no position. */
export type Position = string | null | undefined;

interface Positioned {
  readonly position?: Position;
}

/** Returns a copy of the record with the new position, usually by calling the kind's update function. */
type SetPosition<Model> = (model: Model, position: string) => Model;

const CHUNK_LENGTH = 4;
const STEP = 4;
const MAX_CHUNK = 0xffff;

/** The position of a list's first item: halfway between "0000" and "ffff", leaving room on both sides. */
const NEW_POSITION = '8000';

/** Pads the shorter position with zeros: "8000" equals "80000000", and a missing position equals "0000". */
function comparePositions(a: Position, b: Position): -1 | 0 | 1 {
  if (a === b) return 0;
  const length = Math.max(a?.length ?? 0, b?.length ?? 0);
  const left = (a ?? '').padEnd(length, '0');
  const right = (b ?? '').padEnd(length, '0');
  if (left === right) return 0;
  return left < right ? -1 : 1;
}

function comparePositionProperty(a: Positioned, b: Positioned): -1 | 0 | 1 {
  return comparePositions(a.position, b.position);
}

function findExtreme<Model extends Positioned>(models: Iterable<Model>, side: -1 | 1): Model | null {
  let found: Model | null = null;
  for (const model of models) {
    if (!found || comparePositionProperty(model, found) === side) found = model;
  }
  return found;
}

function getPositionFromString(position: string): number[] {
  const chunks = position.match(/.{1,4}/g);
  if (!chunks) {
    throw new Error(`getPositionFromString(): chunks doesn't match expect string. got ${position}`);
  }
  return chunks.map((chunk) => Number.parseInt(chunk.padEnd(CHUNK_LENGTH, '0'), 16));
}

function toPosition(chunks: readonly number[]): string {
  return chunks.map((chunk) => chunk.toString(16).padStart(CHUNK_LENGTH, '0')).join('');
}

function trim(position: string): string {
  let end = position.length;
  while (end > CHUNK_LENGTH && position.endsWith('0000', end)) end -= CHUNK_LENGTH;
  return position.slice(0, end);
}

/** Adds `step` to the first chunk where the result stays in range, and drops the chunks after it. */
function moveFirstChunk(chunks: readonly number[], step: number): string | undefined {
  const index = chunks.findIndex((chunk) => chunk + step > 0 && chunk + step < MAX_CHUNK);
  return index === -1 ? undefined : toPosition([...chunks.slice(0, index), (chunks[index] ?? 0) + step]);
}

function getNewFirst(position: Position): string {
  if (!position) return NEW_POSITION;
  const trimmed = trim(position);
  const chunks = getPositionFromString(trimmed);
  const last = chunks.at(-1) ?? 0;
  // Nothing can sort before "0000". `healPositionsArray` resolves the resulting tie.
  if (last === 0) return trimmed;
  return moveFirstChunk(chunks, -STEP) ?? toPosition(chunks.with(-1, last - 1)) + NEW_POSITION;
}

function getNewLast(position: Position): string {
  if (!position) return NEW_POSITION;
  const chunks = getPositionFromString(position);
  return moveFirstChunk(chunks, STEP) ?? toPosition(chunks) + NEW_POSITION;
}

/** Returns a position strictly between `a` and `b`, in either order. Returns `a` if the two are equal. */
function getPositionBetween(a: Position, b: Position): string {
  if (!b) return getNewLast(a);
  if (!a) return getNewFirst(b);
  const [low, high] = [a.toLowerCase(), b.toLowerCase()];
  const order = comparePositions(low, high);
  if (order === 0) return a;
  return order < 0 ? getMiddle(low, high) : getMiddle(high, low);
}

/** Returns the midpoint, using as few chunks as possible. */
function getMiddle(low: string, high: string): string {
  for (let length = CHUNK_LENGTH; ; length += CHUNK_LENGTH) {
    const [from, to] = [low, high].map((position) => position.slice(0, length).padEnd(length, '0')) as [
      string,
      string,
    ];
    const middle = ((BigInt(`0x${from}`) + BigInt(`0x${to}`)) >> 1n).toString(16).padStart(length, '0');
    if (middle !== from) return middle;
  }
}

/**
 * Assigns new positions to records whose position is missing or not after the previous one. Mutates `models`.
 */
function healPositionsArray<Model extends Positioned>(
  models: Model[],
  setPosition: SetPosition<Model>,
  { withoutSort = false } = {},
): { updated: Model[] } {
  if (!withoutSort) models.sort(comparePositionProperty);
  const updated: Model[] = [];
  let last: Position;
  for (let index = 0; index < models.length; index++) {
    const start = index;
    while (index < models.length && comparePositions(models[index]?.position, last) <= 0) index++;
    const next = models[index]?.position;
    let running = last;
    for (let i = start; i < index; i++) {
      const model = models[i] as Model;
      running = trim(getPositionBetween(running, next));
      if (model.position === running) continue;
      const healed = setPosition(model, running);
      models[i] = healed;
      updated.push(healed);
    }
    last = next;
  }
  return { updated };
}

/** Returns the records that need a new position to match the comparator's order. Does not mutate `models`. */
function applySort<Model extends Positioned>(
  models: readonly Model[],
  compare: (a: Model, b: Model) => number,
  setPosition: SetPosition<Model>,
): { updated: Model[] } {
  const sorted = models.toSorted(compare);
  const updated: Model[] = [];
  let previous: Position;
  sorted.forEach((model, index) => {
    let { position } = model;
    if (index === 0) {
      if (model !== models[0]) position = getNewFirst(models[0]?.position);
    } else {
      const next = sorted[index + 1];
      const isAfterPrevious = comparePositions(position, previous) > 0;
      if (!isAfterPrevious || (next && comparePositions(position, next.position) >= 0)) {
        const hasRoom = next && comparePositions(previous, next.position) < 0;
        position = hasRoom ? getPositionBetween(previous, next.position) : getNewLast(previous);
      }
    }
    previous = position;
    if (position && position !== model.position) updated.push(setPosition(model, position));
  });
  return { updated };
}

/** Fractional positions for lists that the user can reorder. A move changes only the moved record. */
export const Positioning2 = {
  NEW_POSITION,
  comparePositions,
  comparePositionProperty,
  getModelWithMaxPosition: <Model extends Positioned>(models: Iterable<Model>) => findExtreme(models, 1),
  getModelWithMinPosition: <Model extends Positioned>(models: Iterable<Model>) => findExtreme(models, -1),
  getNewFirst,
  getNewLast,
  getPositionBetween,
  healPositionsArray,
  applySort,
};
