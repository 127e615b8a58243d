import { once } from 'es-toolkit';

export interface EmojiEntry {
  emoji: string;
  searchTerms: readonly string[];
}

const SKIN_TONES_GROUP = 2;
/**
 * The `v` flag matches multi-character emojis such as families and flags. It is in a variable because the
 * TypeScript target doesn't support the flag in a literal.
 */
const UNICODE_SETS: string = 'v';
const ONE_EMOJI = new RegExp('^\\p{RGI_Emoji}$', UNICODE_SETS);

export function isOneEmoji(text: string): boolean {
  return ONE_EMOJI.test(text);
}

/** The emoji data is large, so it is loaded when the first picker opens. */
export const loadEmojiEntries = once(async (): Promise<readonly EmojiEntry[]> => {
  const { default: emojis } = await import('emojibase-data/en/compact.json');
  return emojis
    .filter(({ group }) => group !== undefined && group !== SKIN_TONES_GROUP)
    .map(({ unicode, label, tags = [] }) => ({
      // The data adds a redundant variation selector to some emojis; the standard sequence omits it.
      emoji: isOneEmoji(unicode) ? unicode : unicode.replace(/\uFE0F$/, ''),
      searchTerms: [...new Set([label, ...tags])],
    }));
});

export function findEmojis(entries: readonly EmojiEntry[], search: string): readonly EmojiEntry[] {
  if (isOneEmoji(search)) return [{ emoji: search, searchTerms: [] }];
  return entries.filter(({ searchTerms }) =>
    searchTerms.some((term) => term.toLocaleLowerCase().includes(search)),
  );
}
