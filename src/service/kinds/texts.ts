import { z } from 'zod';

// Clients let nobody type more than this. Lengths are in UTF-16 code units.
/** Notes, and every text without a limit of its own. */
export const MAX_TEXT_LENGTH = 50_000;
export const text = z.string().max(MAX_TEXT_LENGTH);
/** The names of tasks, cards and groceries. */
export const title = z.string().max(1000);
/** The names of checklists and their items. */
export const itemName = z.string().max(500);
/** The names of workspaces, boards, sections, lists and custom views. */
export const name = z.string().max(100);
/** The names of labels and tags. */
export const tagName = z.string().max(50);

/** An emoji may consist of many characters, but not of any number. */
const MAX_EMOJI_LENGTH = 50;

/** One emoji, or none. */
export const emoji = z.string().max(MAX_EMOJI_LENGTH).refine(isSingleCharacter);

function isSingleCharacter(value: string): boolean {
  return [...new Intl.Segmenter().segment(value)].length <= 1;
}

const DATE = /^\d{4}-\d\d-\d\d(T\d\d:\d\d(:\d\d(\.\d+)?)?Z?)?$/;

/** "yyyy-MM-dd" or "yyyy-MM-ddTHH:mm" in UTC, with or without a "Z". It is stored exactly as received. */
export const dateText = z.string().regex(DATE).refine(isExistingDate);

/** Refuses 30 February, which `Date` would take for a day in March. */
function isExistingDate(value: string): boolean {
  const date = new Date(value.length === 'yyyy-MM-dd'.length ? value : value.replace(/Z?$/, 'Z'));
  return !Number.isNaN(date.getTime()) && date.toISOString().startsWith(value.slice(0, 16).replace('Z', ''));
}

/** Any JSON value whose texts are not too long. */
export const json = z.unknown().refine(hasOnlyValidTexts);

function hasOnlyValidTexts(value: unknown): boolean {
  if (typeof value === 'string') return value.length <= MAX_TEXT_LENGTH;
  return typeof value !== 'object' || value === null || Object.values(value).every(hasOnlyValidTexts);
}
