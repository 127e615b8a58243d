import { foldAccents } from './foldAccents';

/** The alternatives of a vocabulary's list. */
export function toItems(list: string | undefined): string[] {
  return list ? foldAccents(list).split(', ') : [];
}

/** Returns a pattern that matches any of the texts, or one that never matches if there are none. */
export function anyOf(...lists: (string | undefined)[]): string {
  const items = lists.flatMap(toItems).filter(Boolean);
  return items.length > 0 ? `(?:${items.join('|')})` : '(?!)';
}

/** Returns the index of the item that matches all of `words`, or -1. */
export function indexOfItem(list: string | undefined, words: string | undefined): number {
  if (words === undefined) return -1;
  const text = words.replace(/ +/g, ' ');
  return toItems(list).findIndex((item) => item && new RegExp(`^(?:${item})$`, 'iu').test(text));
}

/** Reads digits, or a number from a list that starts with "one". */
export function readNumber(numbers: string, words = ''): number {
  return /^\d/.test(words) ? Number(words) : indexOfItem(numbers, words) + 1;
}
