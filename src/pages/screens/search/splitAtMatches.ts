import { escapeRegExp } from 'es-toolkit';
import { APOSTROPHES, hasCJK } from '../../data/search/searchText';
import type { UserSearchResult } from '../../data/search/UserSearchDocument';
import { normalizeText } from '../../kit/utils/normalizeText';

/** A result shows a single line. If its first match lies further in, the line starts this many characters before it. */
const LEAD_LENGTH = 30;
const SHOWN_LENGTH = 200;

export interface TextPiece {
  text: string;
  readonly isMatch: boolean;
}

/**
 * Finds a term where the index does: numbers also across the characters that group their digits, and words only by their
 * beginnings. Otherwise the first half of "e-mail" would mark each "e" of the line.
 */
function createTermPattern(term: string): RegExp {
  if (/^\d+$/.test(term)) return new RegExp([...term].join('[\\s-]?'), 'g');
  const text = [...term].map(escapeRegExp).join(`${APOSTROPHES}?`);
  return new RegExp(hasCJK(term) ? text : `(?<![\\p{L}\\d])${text}`, 'gu');
}

/** Cuts a result's line into the pieces that matched the query, ignoring case and accents, and those between. */
export function splitAtMatches({
  text,
  terms,
  queryTerms,
}: Pick<UserSearchResult, 'text' | 'terms' | 'queryTerms'>): TextPiece[] {
  const characters = [...text];
  let normalized = '';
  /** For each code unit of `normalized`, the index of the character that it came from. */
  const origins: number[] = [];
  for (const [index, character] of characters.entries()) {
    normalized += normalizeText(character);
    while (origins.length < normalized.length) origins.push(index);
  }

  const isMatch = characters.map(() => false);
  for (const term of new Set(
    terms.map((found) => queryTerms.find((query) => found.startsWith(query)) ?? found),
  )) {
    for (const { index, 0: found } of normalized.matchAll(createTermPattern(term))) {
      // The range ends where the next normalised character begins, so it includes trailing accents.
      isMatch.fill(true, origins[index], origins[index + found.length]);
    }
  }

  const firstMatch = isMatch.indexOf(true);
  const start = firstMatch > LEAD_LENGTH * 1.5 ? firstMatch - LEAD_LENGTH : 0;
  const pieces: TextPiece[] = start > 0 ? [{ text: '…', isMatch: false }] : [];
  for (const [offset, character] of characters.slice(start, start + SHOWN_LENGTH).entries()) {
    const last = pieces.at(-1);
    const isInMatch = isMatch[start + offset] === true;
    if (last?.isMatch === isInMatch) last.text += character;
    else pieces.push({ text: character, isMatch: isInMatch });
  }
  return pieces;
}
