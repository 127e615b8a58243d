/** A phrase pattern and its parser. `read` returns null if the text matches but has no valid meaning. */
export interface PhraseRule<Context, Meaning> {
  readonly pattern: RegExp;
  readonly read: (groups: Readonly<Record<string, string | undefined>>, context: Context) => Meaning | null;
}

/** The English numbers that occur before a unit or as an hour. */
export const COUNTS = 'one two three four five six seven eight nine ten eleven twelve'.split(' ');

/**
 * Rejects a match that continues into a longer word, number or path, or that is an amount of money. In "Friday £40", the
 * currency belongs to the next number.
 */
export const PHRASE_END = String.raw`(?![\p{L}\p{N}]| ?[%\p{Sc}](?! ?\p{N})|['’/:.,-]\p{N}|['’/.@_-]\p{L})`;

/** In a text without spaces between words, a phrase can end anywhere except within a number. */
export const UNSPACED_PHRASE_END = String.raw`(?!(?<=\p{N})\p{N}| ?[%\p{Sc}])`;

/** A space in `source` matches all spaces there. Trying each part of them would take forever after many spaces. */
export function phrasePattern(source: string, flags: string): RegExp {
  // Character classes such as "[- ]" stay as they are.
  const spaced = source.replace(/\[[^\]]*\]| /g, (part) => (part === ' ' ? '(?: +(?! ))' : part));
  return new RegExp(spaced, flags);
}

export function phraseRule<Context, Meaning>(
  source: string,
  read: PhraseRule<Context, Meaning>['read'],
  end = PHRASE_END,
): PhraseRule<Context, Meaning> {
  return { pattern: phrasePattern(`(?:${source})${end}`, 'iuy'), read };
}

/** Returns the longest valid phrase that starts at `index`. */
export function readPhrase<Context, Meaning>(
  rules: readonly PhraseRule<Context, Meaning>[],
  text: string,
  index: number,
  context: Context,
): { meaning: Meaning; end: number } | null {
  let longest: { meaning: Meaning; end: number } | null = null;
  for (const { pattern, read } of rules) {
    pattern.lastIndex = index;
    const match = pattern.exec(text);
    const end = pattern.lastIndex;
    if (!match || end <= (longest?.end ?? index)) continue;
    const groups = Object.entries(match.groups ?? {}).map(([name, words]) => [name, words?.toLowerCase()]);
    const meaning = read(Object.fromEntries(groups), context);
    if (meaning !== null) longest = { meaning, end };
  }
  return longest;
}
