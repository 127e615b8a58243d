import { hasExactTime } from './clockPhrases';
import { phrasePattern } from './PhraseRule';
import type { DayAndClock } from './readDayAndClock';

/** As in "Black Friday", which is a particular day or no day at all. */
const NAME_BEFORE = /(?<!\p{L})(?:black|good|cyber|easter|palm|ash|shrove|maundy) $/iu;
const NAMED_DAY =
  /(?:for )?(?:(?:mon|tues|wednes|thurs|fri|satur|sun)day(?!\p{L})|(?:jan|feb|mar|apr|may|june?|july?|aug|sep|oct|nov|dec)\p{L}* \d)/iuy;
/** Any other word after a day is what the day describes, as in "Write Monday update". */
const OTHER_WORD = phrasePattern(
  String.raw` (?!(?:at|on|in|to|with|without|w|for|and|or|about|from|by|re|near|if|when|before|after|until|till|via|then|so|please|pls|instead|again|the|this|next)(?!\p{L}))\p{L}`,
  'iuy',
);
/** Before the new date of something, as in "Move the dentist to Friday". */
const TARGET_BEFORE = /(?<!\p{L})(?:to|auf|a) +$/iu;
const TARGET = /(?:to|auf|au|al?|para|naar|till?|na|на) /iuy;
const FROM = /(?:from|vom|du|del) /iy;
const MOVE = phrasePattern(
  String.raw`(?<!\p{L})(?:move|reschedule|postpone|shift|push|change|verschieben|verlegen|deplacer|decaler|reporter|mover|cambiar|aplazar|spostare|rimandare|mudar|adiar|verzetten|verplaatsen|flytt[ae]?|przeniesc|przelozyc|перенести)(?!\p{L})`,
  'iu',
);

function matchesAt(pattern: RegExp, text: string, index: number): boolean {
  pattern.lastIndex = index;
  return pattern.test(text);
}

/** Whether words that could be a date say what the task is rather than when it is due. */
export function isPartOfTitle(
  text: string,
  start: number,
  { day, clock, end }: DayAndClock,
  isRange: boolean,
): boolean {
  const before = text.slice(0, start);
  if (TARGET_BEFORE.test(before)) return true;
  if ((isRange || (day && matchesAt(TARGET, text, start))) && MOVE.test(text)) return true;
  if (isRange || hasExactTime(clock)) return matchesAt(NAMED_DAY, text, start) && NAME_BEFORE.test(before);
  // "Reply to the email from Friday" means the last one.
  if (day?.kind && matchesAt(FROM, text, start)) return true;
  const isDescription = /\p{L} +$/u.test(before) && matchesAt(OTHER_WORD, text, end);
  return matchesAt(NAMED_DAY, text, start) && (isDescription || NAME_BEFORE.test(before));
}
