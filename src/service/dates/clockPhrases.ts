import { phraseRule } from './PhraseRule';

export interface Clock {
  /** What the words may mean, the likelier first: "at 8" is 8 or 20. */
  readonly hours: readonly number[];
  readonly minutes: number;
  /** The start of a stretch of time. */
  readonly isInterval?: boolean;
  /** "Tonight" is never tomorrow. */
  readonly isToday?: boolean;
  /** A bare "morning" is a time only beside a day. */
  readonly needsDay?: boolean;
}

type Groups = Readonly<Record<string, string | undefined>>;

const PARTS_OF_DAY: Record<string, number> = {
  morning: 9,
  afternoon: 14,
  evening: 18,
  night: 20,
  tonight: 20,
};

const AT = '(?:(?:at|by|around|@) )?';
const DIGITS = String.raw`(?<hour>\d\d?)(?:[:.](?<minute>[0-5]\d))?`;
const HALF = String.raw` ?(?<half>[ap])(?:m|\.m\.?)`;
const PART = '(?<part>morning|afternoon|evening|night|tonight)';
/** "Look at 5 flats" counts something. */
const NO_COUNT = String.raw`(?! (?!(?:on|in|to|with|for|and|at|about|this|next|every|to(?:day|morrow)|\p{L}+day)\b)\p{L})`;

const rule = phraseRule<unknown, Clock>;

function getHours({ hour: digits = '', half, part }: Groups): number[] {
  const hour = Number(digits);
  if (hour > (half ? 12 : 23)) return [];
  if (half) return [(hour % 12) + (half === 'p' ? 12 : 0)];
  if (hour >= 12 || digits.startsWith('0')) return [hour];
  if (part) return [part === 'morning' ? hour : hour + 12];
  // People plan for the hours in which they are awake.
  return hour < 7 ? [hour + 12] : [hour, hour + 12];
}

function readClock(groups: Groups): Clock | null {
  const hours = getHours(groups);
  const isToday = groups.part === 'tonight' || groups.lead === 'this';
  return hours.length > 0 ? { hours, minutes: Number(groups.minute ?? 0), isToday } : null;
}

/** In "11 to 1pm" the start lies in the other half of the day than the end. */
function readInterval(groups: Groups): Clock | null {
  const { hour, half, endHour, endHalf } = groups;
  const isOtherHalf = Number(hour) % 12 > Number(endHour) % 12;
  const startHalf = endHalf && isOtherHalf ? { a: 'p', p: 'a' }[endHalf] : endHalf;
  const clock = readClock({ ...groups, half: half ?? startHalf });
  return clock && { ...clock, isInterval: true };
}

const UNTIL = String.raw`(?: ?[-–] ?| (?:to|until|till) )(?<endHour>\d\d?)`;

/** The English ways to name a time of day. */
export const CLOCK_PHRASES = [
  rule(`${AT}${DIGITS}${HALF}(?: tonight)?`, readClock),
  rule(String.raw`${AT}(?<hour>\d\d?):(?<minute>[0-5]\d)`, readClock),
  rule(String.raw`${AT}(?<hour>\d\d?) o['’]?clock`, readClock),
  rule(`at ${DIGITS}${NO_COUNT}`, readClock),
  rule(`at ${DIGITS} (?:(?<lead>in the|this|at) )?${PART}`, readClock),
  rule(`${AT}(?:noon|midday)`, () => ({ hours: [12], minutes: 0 })),
  rule(`${AT}midnight`, () => ({ hours: [24], minutes: 0 })),
  rule(`(?:(?<lead>in the|this) )?${PART}(?: ${AT}${DIGITS}(?:${HALF})?${NO_COUNT})?`, (groups) => {
    const { lead, part = '', hour } = groups;
    const clock = readClock({ ...groups, hour: hour ?? `${PARTS_OF_DAY[part]}` });
    return clock && { ...clock, isInterval: !hour, needsDay: !lead && part !== 'tonight' };
  }),
  rule(String.raw`(?:from )?${DIGITS}(?:${HALF})?${UNTIL}(?::[0-5]\d)? ?(?<endHalf>[ap])m`, readInterval),
  rule(String.raw`(?:from )?${DIGITS}${UNTIL}:[0-5]\d`, readInterval),
];
