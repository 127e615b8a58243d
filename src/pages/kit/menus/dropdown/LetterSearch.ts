/** Milliseconds after which a letter begins a new search. */
const PAUSE = 1000;

/** Finds a menu's items by the first letters of their labels. */
export class LetterSearch {
  private _text = '';
  private _lastTime = Number.NEGATIVE_INFINITY;

  /** Returns the next item for a key press, if the key is a letter. */
  find<Item extends Element>(
    items: readonly Item[],
    focused: number,
    event: KeyboardEvent,
  ): Item | undefined {
    const { key, altKey, ctrlKey, metaKey, timeStamp } = event;
    if ([...key].length !== 1 || key === ' ' || altKey || ctrlKey || metaKey) return;
    const text = timeStamp < this._lastTime + PAUSE ? this._text + key : key;
    this._lastTime = timeStamp;
    // The focused item may also match the longer text. A repeated letter moves on to the next match.
    const longer = text === key ? undefined : findLabel(items, focused, text);
    this._text = longer ? text : key;
    return longer ?? findLabel(items, focused + 1, key);
  }
}

function findLabel<Item extends Element>(
  items: readonly Item[],
  start: number,
  text: string,
): Item | undefined {
  const first = Math.max(start, 0);
  return [...items.slice(first), ...items.slice(0, first)].find((item) =>
    // A label may begin with an emoji.
    item.textContent
      .replace(/^[^\p{L}\p{N}]+/u, '')
      .toLowerCase()
      .startsWith(text.toLowerCase()),
  );
}
