import type { TZDate } from '@date-fns/tz';
import {
  addBusinessDays,
  addDays,
  addMonths,
  addWeeks,
  getISODay,
  isSameDay,
  lastDayOfMonth,
  lastDayOfQuarter,
  lastDayOfYear,
  startOfDay,
  startOfISOWeek,
  startOfMonth,
} from 'date-fns';
import {
  addSpan,
  type DateContext,
  type Day,
  findCalendarDay,
  findDayOfMonth,
  findDottedDay,
  findNext,
  findNumericDay,
  findWeekday,
  findWeekend,
  getEaster,
  NUMERIC_YEAR,
  UNITS,
  wholeDay,
} from './days';
import { NOT_A_MARK, NOT_A_SIZE, NOT_NUMBERED } from './numberedWords';
import { COUNTS, phraseRule } from './PhraseRule';
import { JOB } from './wordsAround';

const WEEKDAYS = ['mon', 'tue', 'wed', 'thu', 'fri', 'sat', 'sun'];
const MONTHS = ['jan', 'feb', 'mar', 'apr', 'may', 'jun', 'jul', 'aug', 'sep', 'oct', 'nov', 'dec'];

export const OTHER_DAY = String.raw`(?<!\p{L})(?:(?:mon|tues|wednes|thurs|fri|satur|sun|to)day|mon|tues?|weds?|thu(?:rs?)?|fri|sat|sun|tomorrow|tmrw|tonight)(?!\p{L})`;
/**
 * As in "Rehearsal moved to fri 7pm". If the title also names the old day or time, as in "Monday's call moved to Friday", it is
 * better to leave it whole. "1:1" is a conversation and no time.
 */
export const MOVED_TO = String.raw`(?:changed|rescheduled|postponed|extended|delayed|(?:moved|put|pushed|bumped|brought|switched)(?: (?:up|back|forward|on))?)(?<!(?:${OTHER_DAY}|(?!(?<!\d)1:1(?!\d))\d(?:[:./]\d| ?[ap]m)).*) to(?!.* instead)`;

const WEEK_OF =
  '(?:w/[bce](?: of)?|w(?:ee)?k (?:commencing|beg(?:inning)?|ending)|(?:the )?w(?:ee)?k(?:e?nd)? of)';
/** Only the words of the group tell the weekday in "on sun" from another word, as in "Buy a hat for sun". */
const ON = `(?:(?:(?<on>${MOVED_TO}|on|(?:(?:for|by) )?${WEEK_OF}|(?:due )?by|due(?: on)?|until|till?|(?<!(?:walk|drive|run|go|read|look) )thru|before|b4|on or before|not? later than|starting(?: (?:on|from))?|as of)|for|from|after) )?`;
/** Matches a text after which a short weekday is another word, as in "She sat", "the sun" and "newly wed". */
export const NO_DAY_AFTER =
  '(?<!(?<![\\p{L}\\p{N}])(?:[Ii]|[Hh]e|[Ss]he|[Ii]t|[Ww]e|[Yy]ou|[Tt]hey|[Ww]ho|that|newly|to|gets?|got|been?|[Cc]at|[Tt]he|an?|M(?:rs?|s)\\.?|Dr\\.?) )';
/** Includes common spelling mistakes. The first two letters tell the days apart. */
const WEEKDAY = `(?<weekday>(?:tu|th)(?= \\d\\d?(?::\\d\\d)? ?[ap]m)|${NO_DAY_AFTER}(?:mon|tues?|weds?|thu(?:rs?)?|fri|sat|sun)\\.(?= [\\p{L}\\d–-]|:)|(?:mon|tues|wednes|thurs|fri|satur|sun)day|mon|tues?|weds?|thu(?:rs?)?|fri|sat|sun|tu(?:se|s|e)day|teusday|we(?:ndes|nds|ns|dns|des|dens)day|th(?:u|r|us|rus|ru|ur)day|thurs?ady|fi?rday|sat(?:u|er|ar)day)`;
export const MONTH_NAME =
  'jan(?:uary|urary|uray)?|feb(?:r?uary|urary)?|mar(?:ch)?|apr(?:il)?|may|june?|july?|aug(?:ust)?|sep(?:t|tember)?|oct(?:ober)?|nov(?:ember)?|dec(?:ember)?';
const MONTH = `(?<month>${MONTH_NAME})`;
const DAY = String.raw`(?<day>\d{1,2})(?:st|nd|rd|th)?(?:-?ish)?`;
const YEAR = String.raw`(?:,? (?:(?<year>20\d\d)|(?<ahead>next year)))?`;
const SPAN = String.raw`(?<count>\d{1,3}|a couple(?: of)?|a few|an?|${COUNTS.join('|')}) ?(?<unit>min(?:ute)?|h(?:(?:ou)?r)?|day|week|wk|(?<=\d ?)mo|month|mth|y(?:ea)?r)s?`;
/** Words that can follow a date. Any other word after a fraction is what it measures, as in "3/4 sleeve". */
const AFTER_DATE =
  'w|re|all (?:day|week|morning|afternoon)|half(?= (?:past|\\d))|quarter(?= (?:past|to))|am|pm|eod|eob|first thing|1st thing|bring|room|btwn?|b/w|noonish|lunchtime|noon|midday|midnight|morning|afternoon|evening|night|between|at|on|in|to|with|for|and|or|about|from|by|um|ab|mit|bei|fur|a|as|avec|pour|chez|con|para|per|alle|ore|com|om|met|voor|kl|med|o|z|s|v|cu|la|в|с|о';
/** What stands between the hours of a range. */
export const TO = "(?: ?[-–] ?| (?:to|until|till|['’]?til|thru) |(?<=\\d)till?(?=\\d))";
/** An hour that leaves no doubt. */
const CLOCK = String.raw`(?:\d(?::\d\d| ?[ap]m|[ap]|\.[0-5][05](?= *$)|(?:[.:]\d\d)?${TO}\d\d?(?:[.:]\d\d)?(?= *$))|(?:at |between |@ ?)\d\d?|noon)(?![\p{L}\p{N}])`;
/** What is sold, made or taken by fractions, as in "3/8 holes 8am". `NOT_AN_AMOUNT` rejects more of them. */
const MEASURED = '(?:tablets?|pills?|doses?|tabs?|hp|ton|holes?|ply|pages?|portions?|turns?|way)(?!\\p{L})';
/**
 * Halves, thirds and quarters are always fractions, as in "Take 1/2 aspirin 9pm". Beside an hour, other numbers are more
 * likely a date, as in "Install 1/8 Henderson 9am". So are two small numbers at the start, as in "9/10 dentist".
 */
const FRACTION = String.raw`(?<=(?<!\d)(?:1/[234]|[23]/[34]|(?:[35679]|12)/8|9/11|7/11|1[0-4]/[23])|\p{L} (?:[1-9]|1[0-2])/[2348])(?= (?!(?:${AFTER_DATE})(?!\p{L}))(?:(?<=(?<!\d)(?:1/[234]|2/3|3/4) )|(?=${MEASURED})|(?!.*${CLOCK}))\p{L})`;
/** Rejects amounts and idioms that look like dates, such as "5/8 inch", "5/2 valve", "4/5 done" and "24/7". */
const NOT_AN_AMOUNT = String.raw`(?<!24/7)(?<!\d/\d\d? \d\d?/\d\d?)(?! (?:\d\d?/\d|of|cups?|tsp|tbsp|inch|kg|lbs?|pounds?|lit(?:re|er)s?|miles?|hours?|done|completed?|finished|stars|points|steps|boxes|episodes|chapters|modules|tasks|items|questions|parts|pieces|services|resumes|cvs|applicants|candidates|arm|buydowns?|(?<=/[248] )time|valves?|ventile?|nuts?|bolts?|lag|staples|rivets?|shims?|pyramid|spikes?|(?:(?:white|red|hard|soft|black) )?(?:maple|walnut|oak|poplar|cherry|ash|birch|pine|mahogany)|\d+ ?(?:bf|board feet)|screws?|washers?|wrench(?:es)?|drill|bits?|sockets?|rods?|tubing|pipes?|hose|copper|sheet metal|plywood|hex|allen|scale|ratio|thread|fittings?|diet|fast(?:ing)?|cassette|riff|groove|beat|(?:(?:roof|dormer|gable) )?(?:pitch|slope)|roof|mm|cm|ft|x ?\d|\d+ ?(?:m|ft|mm|cm|sheets|links)|(?<=/(?:[248]|16|32) )in (?:\p{L}+ )?(?:drill|ribbon|dowels?|trim|tape|moulding|rope|bits?|elbows?|plywood|pipes?|hose|bolts?|screws?|nails?|fittings?|supply|tubing|valves?|copper|pvc|tee|coupling|adapter|board(?! (?:room|meeting))|sockets?|wrench))\b|["″](?! ?\d))`;

/** Rejects the time that something takes, as in "Run 10k in 55 min". */
const NOT_A_DURATION = String.raw`(?!(?<=\d ?(?:k|km|m|miles?|laps|pages|words) )in \S+ ?(?:min|h))`;

/** Rejects a number that belongs to the month after it, as in "Meet Jan 3 Feb" and "12/13 Jan". "May" is also a verb. */
export const NOT_BEFORE_MONTH = String.raw`(?! (?:jan(?:uary)?|feb(?:ruary)?|apr(?:il)?|june?|july?|aug(?:ust)?|sep(?:t|tember)?|oct(?:ober)?|nov(?:ember)?|dec(?:ember)?)(?!\p{L}))`;

/** Finds January 16 in "Sam turns 5 Jan 16", rather than January 5. */
const NOT_NUMBERED_BEFORE_DATE = String.raw`(?:(?!\d\d? \p{L}+ \d\d?(?![\d:.]| ?[ap]m))|${NOT_NUMBERED})`;

/**
 * Where the month comes first, "Jazz 2 Jan 14" is on the 14th. Otherwise, it is at 2 PM, unless the time follows, as in "Jazz 2
 * Jan 14 5pm". The last number can also be a count, as in "Hotel 12 March 3 nights".
 */
const BEFORE_OTHER_DATE = String.raw`(?:(?<timed>(?=\d\d? \p{L}+ \d\d?,? (?:at |@ ?)?\d\d?(?::\d\d| ?[ap]m)))|)(?:(?<other>(?=\d\d? \p{L}+ \d\d?(?![\d:.–-]| ?[ap]m| (?:to|till?|until) \d| (?:nights?|days|rooms?|people|guests|kids|tickets|euros|pounds)(?!\p{L}))))|)`;

const NUMBER_WORD = `(?:${COUNTS.join('|')})`;

/** Tells the day in "the 13th 9:30" and "the 5th in the morning" from another number, as in "the 5th floor". */
const BEFORE_TIME = String.raw` (?:(?:(?:at|around|about|by|before|after|from|between|btwn?|b/w) |@ ?)(?:\d|noon|(?:half|quarter) |${NUMBER_WORD}(?!\p{L}))|\d\d?(?:[:.]\d\d|[-–]\d| ?[ap]m|[ap]|ish| (?:to|o['’]?clock)|h(?!\p{L}))|(?:half|quarter) (?:past|to) |half \d|(?:12 )?(?:noon|midday)|[ap]\.?m(?!\p{L})|(?:[01]\d|2[0-3])(?:00|15|30|45)(?!\d)|in the (?:morning|afternoon|evening)|(?:morning|afternoon|evening)(?= *$| (?:with|at|for|re)(?!\p{L})))`;
/** The same for "9:30 the 13th" and "at noon 13th". */
const AFTER_TIME = String.raw`(?<=(?:\d(?:[:.]\d\d| ?[ap]m|ish)|noon|midday|(?:at |@ ?|past )(?:\d\d?|${NUMBER_WORD})|clock) (?:the )?\d+\p{L}+)`;

/** Rejects a number beside another day, as in "21st drinks Friday 8pm" and "Friday 8pm Kim's 21st". */
const ONLY_DAY = `(?<!${OTHER_DAY}.*)(?!.*${OTHER_DAY})`;
/** Rejects a counted weekday, as in "8pm 2nd Monday". */
const NOT_OF_MONTH = String.raw`(?!(?<=(?<!\d)[1-5]\p{L}+) (?:mon|tue|wed|thu|fri|sat|sun))`;
/** Rejects "5th floor". */
const NOT_COUNTED = String.raw`(?! (?:thing|floor|street|st|avenue|ave|birthday|b-?day|(?:wedding )?anniversary|reunion|form|formers?|hour|hr|period|grade|graders?|draft|edition|round|place|chapter|year|century|time|attempt|visit|lesson|session|week|day|row|hole|gear|base)(?!\p{L})| ?&)`;

const ORDINALS =
  'first second third fourth fifth sixth seventh eighth ninth tenth eleventh twelfth thirteenth fourteenth fifteenth sixteenth seventeenth eighteenth nineteenth twentieth'.split(
    ' ',
  );

/** Tells a day from another use of its name, as in "Easter 3pm" and "First Monday at 9". */
const HOUR = String.raw`at \d|\d\d?(?:[:.]\d\d| ?[ap]m)`;

/** Holidays that are always on the same day and month. */
const HOLIDAYS = [
  ["new y(?:ea)?r['’]?s day", 1, 1],
  ["valentine['’]?s(?: day)?", 14, 2],
  ['halloween', 31, 10],
  ['(?:christmas|xmas) eve', 24, 12],
  [`(?:christmas|xmas) day|(?<=(?:on|by) )(?:christmas|xmas)(?= *$| (?:${HOUR}))`, 25, 12],
  ['boxing day', 26, 12],
  ["new y(?:ea)?r['’]?s eve|nye|hogmanay", 31, 12],
] as const;

/** Holidays on another date every year. Few countries besides Britain and Ireland celebrate Mother's Day in Lent. */
const FEASTS = [
  ['good friday', (year: number) => getEaster(year, -2)],
  [
    `easter(?: (?:sunday|day)|(?= (?:lunch|dinner|brunch|service|morning|${HOUR})))`,
    (year: number) => getEaster(year, 0),
  ],
  ['easter monday', (year: number) => getEaster(year, 1)],
  ['shrove tuesday|pancake (?:day|tuesday)', (year: number) => getEaster(year, -47)],
  ['ash wed(?:s|nesday)?', (year: number) => getEaster(year, -46)],
  ['mothering sunday', (year: number) => getEaster(year, -21)],
  ['palm sunday', (year: number) => getEaster(year, -7)],
  ['maundy thurs(?:day)?', (year: number) => getEaster(year, -3)],
  ['remembrance sunday', (year: number) => findCountedWeekday(new Date(year, 10), 'second', 6)],
  ['thanksgiving(?: day)?', (year: number) => findCountedWeekday(new Date(year, 10), 'fourth', 3)],
  ['labor day', (year: number) => findCountedWeekday(new Date(year, 8), 'first', 0)],
  ["father['’]?s day", (year: number) => findCountedWeekday(new Date(year, 5), 'third', 6)],
  [
    "mother['’]?s day",
    (year: number, { now, isMonthFirst }: DateContext) =>
      isMonthFirst || /^(?:Africa|Asia|Australia|Pacific)\//.test(now.timeZone ?? '')
        ? findCountedWeekday(new Date(year, 4), 'second', 6)
        : getEaster(year, -21),
  ],
  ['memorial day', (year: number) => findCountedWeekday(new Date(year, 4), 'last', 0)],
] as const;

/** Returns for example the second Monday of the month that begins with `start`. */
function findCountedWeekday<Start extends Date>(start: Start, count: string, weekday: number): Start {
  if (count === 'last') {
    const last = lastDayOfMonth<Start, Start>(start);
    return addDays<Start, Start>(last, -((getISODay(last) - 1 - weekday + 7) % 7));
  }
  const weeks = Math.max(
    ['first', 'second', 'third', 'fourth'].indexOf(count),
    Number.parseInt(count, 10) - 1 || 0,
  );
  return addDays<Start, Start>(start, ((weekday + 8 - getISODay(start)) % 7) + 7 * weeks);
}

type Groups = Readonly<Record<string, string | undefined>>;

const rule = phraseRule<DateContext, Day>;

function readNamedMonth({ day, month = '', year, ahead }: Groups, { now }: DateContext) {
  const years = ahead === undefined ? year : `${now.getFullYear() + 1}`;
  return findCalendarDay(now, Number(day), MONTHS.indexOf(month.slice(0, 3)), years);
}

function readWeekday(word = ''): number {
  const start = word.slice(0, 2).replace('te', 'tu').replace('fi', 'fr');
  return WEEKDAYS.findIndex((weekday) => weekday.startsWith(start));
}

function readCount(count: string): number {
  if (/^\d/.test(count)) return Number(count);
  if (count.startsWith('a couple')) return 2;
  if (count.startsWith('a few')) return 3;
  return Math.max(COUNTS.indexOf(count) + 1, 1);
}

const SHORT_UNITS: Record<string, string> = { hr: 'hour', wk: 'week', mth: 'month', yr: 'year' };

function readSpan({ count = '', unit = '' }: Groups, { now }: DateContext): Day | null {
  const grain = UNITS.find((grain) => grain.startsWith(SHORT_UNITS[unit] ?? unit));
  return grain ? addSpan(now, readCount(count), grain) : null;
}

/** Rejects the time signature in "Waltz in 3/4" and the size in "Swap Tom's 3/4 for a full size". */
const NOT_A_MEASURE = String.raw`(?!(?<=(?<!\p{L})in )(?:[2-7]/4|[369]/8|12/8|2/2)(?!\d)|(?<=['’]s )(?:1/[248]|3/4)(?!\d))`;

/** Rejects an ordinal number at the end that is no day. */
const NOT_RANKED = [
  // As in "Came 2nd", "Safety 1st" and "Room for Kim's 21st".
  String.raw`(?<!(?:['’]s|(?<!\p{L})(?:safety|c[ao]mes?|coming|finish(?:ed)?|placed?|ranked|go(?:es|ing)?|the|an?|my|your|his|her|our|their|at|in|or|and|&|to|year|grade|turn(?:s|ing)?)) )`,
  // As in "Do the hardest task 1st".
  '(?!(?<=^(?:do|eat|clean|tidy|wash|finish) .*|homework |family )1st)',
  // As in "Kim 21st" and "Order balloons for Kim 18th".
  String.raw`(?!(?<=^\p{Lu}\p{Ll}+ |(?<!\p{L})(?:birthday|bday|party|cards?|gifts?|presents?|cake|balloons?|banner|speech)(?!\p{L}).* )(?:18th|21st|30th))`,
  // As in "Listen to Mahler 5th" and "Essay on Henry 8th".
  String.raw`(?<!(?<!\p{L})(?:listen|practi[sc]e)(?!\p{L}).*)(?!(?<=henry )8th|(?<=louis )14th)`,
].join('');

/** English phrases for a day, or for a time relative to now. */
export const DAY_PHRASES = [
  rule(`${ON}(?:later )?(?:today|2day)`, (_, { now }) => wholeDay(now)),
  rule('yesterday', (_, { now }) => wholeDay(addDays(now, -1))),
  rule(`${ON}(?:tomm?orr?ow|tomorr?o|tmr?w|tmr|t(?:o?mo|2mo)z|2moz|2mr?w|2mor+o?w?)`, (_, { now }) =>
    wholeDay(addDays(now, 1)),
  ),
  rule(`${ON}(?:the )?day after (?:tomm?orr?ow|tmr?w)`, (_, { now }) => wholeDay(addDays(now, 2))),
  rule(
    `${ON}(?:(?<which>this|next|nxt|this coming|(?:the )?following) )?${WEEKDAY}`,
    ({ on, which, weekday = '' }, { now }) => ({
      ...findWeekday(now, readWeekday(weekday), /^ne?xt$|following$/.test(which ?? '')),
      // "Tues" and "Thurs" are clear, unlike "sun" and "sat".
      needsTime: !on && !which && weekday.length === 3,
    }),
  ),
  // As in "Piano tuner, Tues next, 11.00".
  rule(
    `${ON}${WEEKDAY} next(?=[,.;]? *$|,? (?:(?:at|with|for) |@ ?)?\\d|,? (?:at|with|for) )`,
    ({ weekday }, { now }) => ({
      ...findWeekday(addDays<TZDate>(now, 1), readWeekday(weekday), false),
      isWeekly: false,
    }),
  ),
  // As in "Boss in Paris Tuesday w/c 11 Jan".
  rule(
    `(?:on )?${WEEKDAY},? ${WEEK_OF} (?:the )?${DAY} ?(?:of )?${MONTH}`,
    ({ weekday, day, month = '' }, { now }) => {
      const week = findCalendarDay(now, Number(day), MONTHS.indexOf(month.slice(0, 3)), undefined);
      return week && wholeDay(addDays(startOfISOWeek<TZDate>(week.date), readWeekday(weekday)));
    },
  ),
  rule(
    `${ON}(?<which>this|next|(?:on|at|over)(?: the)?) (?:weekend|wk-?e?nd|w/e(?:nd)?)`,
    ({ which }, { now }) => findWeekend(now, which === 'next'),
  ),
  rule(
    `(?:${ON}(?:early )?|(?<=day )of )(?<!(?:end|middle) of |mid[ -]?|late )ne?xt w(?:ee)?k`,
    (_, { now }) => findNext(now, 'week'),
  ),
  rule(`${ON}(?:(?<mid>mid[- ]?|(?:the )?middle of )|late )ne?xt w(?:ee)?k`, ({ mid }, { now }) =>
    wholeDay(addDays(findNext(now, 'week').date, mid === undefined ? 4 : 2)),
  ),
  rule(`${ON}(?<!end of )ne?xt month`, (_, { now }) => findNext(now, 'month')),
  rule(`${ON}(?<!end of )next year`, (_, { now }) => findNext(now, 'year')),
  rule(
    '(?:(?:due )?(?:by|before|b4|at|on) |due )?(?:the )?(?:end|last day) of (?:the )?month|(?:by|before) end month|(?:by|before|at|due) (?:month[- ]end|eom)|(?:(?<=(?:reports?|accounts|invoices?|figures|payroll|expenses|timesheets?) )month[- ]end|eom)(?= *$)',
    (_, { now }) => wholeDay(lastDayOfMonth(now)),
  ),
  // "Buy New Year's Eve decorations" isn't due on that day.
  ...HOLIDAYS.map(([names, day, month]) =>
    rule(`(?<on>(?:on|by|before|b4|until) )?(?:${names})`, ({ on }, { now }) => {
      const found = findCalendarDay(now, day, month - 1, undefined);
      return found && { ...found, isHoliday: on === undefined };
    }),
  ),
  ...FEASTS.map(([names, find]) =>
    rule(`(?<on>(?:on|by|before|b4|until) )?(?:${names})`, ({ on }, context) => {
      const { now } = context;
      const today = new Date(now.getFullYear(), now.getMonth(), now.getDate());
      const dates = [0, 1].map((ahead) => find(now.getFullYear() + ahead, context));
      const date = dates.find((date) => date >= today);
      const found = date && findCalendarDay(now, date.getDate(), date.getMonth(), `${date.getFullYear()}`);
      return found ? { ...found, isHoliday: on === undefined } : null;
    }),
  ),
  rule(
    '(?:(?:due )?(?:by|before|at) |due )(?:the )?(?:end of (?:the )?(?:year|(?<quarter>quarter))|year[- ]end|eoy|(?<q>quarter[- ]end|eoq))',
    ({ quarter, q }, { now }) =>
      wholeDay((quarter ?? q) === undefined ? lastDayOfYear(now) : lastDayOfQuarter(now)),
  ),
  rule('(?:by|before) (?:the )?(?:weekend|wk-?e?nd)', (_, { now }) => {
    const friday = addDays(startOfISOWeek<TZDate>(now), 4);
    return wholeDay(friday < startOfDay(now) ? addWeeks(friday, 1) : friday);
  }),
  // Most people mean the last working day.
  rule(
    String.raw`(?:(?:due |(?:by|before) )(?:the )?|(?=eow *$)|(?:(?:at|for) )?(?:the )?(?=end of (?:\p{L}+ )?week *$))(?:end of (?:(?:the|this|(?<next>next)) )?w(?:ee)?k|eow)(?! \d\d?(?![\d:]| ?[ap]m))`,
    ({ next }, { now }) => {
      const friday = addDays(startOfISOWeek<TZDate>(now), next ? 11 : 4);
      return wholeDay(friday < startOfDay(now) ? now : friday);
    },
  ),
  // As in "Finish the thesis by March".
  rule(`(?:by|before|b4) ${MONTH}${YEAR}(?= *$)`, ({ month, year }, context) =>
    readNamedMonth({ day: '1', month, year }, context),
  ),
  // Elsewhere in a title, it can describe the task, as in "End of January report".
  rule(
    String.raw`(?:(?:by|at|before|b4|due) (?:the )?|(?:for )?(?:the )?(?=(?:end|last day)(?: of)? \p{L}+ *$))(?:last day of|end(?: of)?) ${MONTH}${YEAR}`,
    ({ month = '', year }, { now }) => {
      const months = MONTHS.indexOf(month.slice(0, 3)) - now.getMonth();
      const ahead = year ? months + 12 * (Number(year) - now.getFullYear()) : (months + 12) % 12;
      return wholeDay(lastDayOfMonth(addMonths<TZDate>(startOfMonth(now), ahead)));
    },
  ),
  rule(
    `${NOT_A_DURATION}(?:due )?in ${SPAN}(?:['’]? time)?(?: or (?:so|two))?(?! (?:or (?:less|more)|before|after|(?:early|late)(?! (?:morning|afternoon|evening))|earlier|ahead)(?!\\p{L})|(?<!s) (?:slots?|blocks?|intervals|chunks)(?!\\p{L})| (?:and )?\\d\\d?(?! ?[ap]m) ?(?:m(?:in(?:ute)?s?)?)?(?!\\S))`,
    readSpan,
  ),
  rule(`${SPAN} from (?:now|today)`, readSpan),
  rule(`(?<!past )due ${SPAN}(?= *$)`, readSpan),
  rule('(?:the )?w(?:ee)?k after next', (_, { now }) =>
    wholeDay(addWeeks<TZDate>(findNext(now, 'week').date, 1)),
  ),
  // As in "Clean the gutters weekend", but not in "Pay for the spa weekend".
  rule(
    `(?<=^(?!book|plan|buy|order)(?:${JOB}|tidy|clear) (?:(?!for )\\p{L}+ )+)(?<!(?:the|a|after|before|over|last|long|hol|holiday|party|hen|stag|spa|golf|ski|camping|birthday|wedding|family|every|of|and) )(?:weekend|wk-?e?nd)(?= *$)`,
    (_, { now }) => findWeekend(now, false),
  ),
  // As in "Reply within 10 days", but not in "Refund within 14 days of purchase".
  rule(`(?:within|w/in) ${SPAN}(?= *$| [-–] )`, readSpan),
  rule('in (?<count>\\d\\d?) (?:business|working) days', ({ count }, { now }) =>
    wholeDay(addBusinessDays<TZDate>(now, Number(count))),
  ),
  rule('in (?<count>\\d)\\.5 ?h(?:ou)?rs?', ({ count }, { now }) =>
    addSpan(now, 60 * Number(count) + 30, 'minute'),
  ),
  rule(
    `(?:(?<!for )(?:in )?(?:(?<fortnight>(?:a )?fortnight)|(?<count>an?|one|two|three|\\d) ?(?:weeks|wks?|(?<=(?:an?|one|1) ?)week))|(?<!(?:this|next|last|that|the) )week(?= on| tomorrow)) (?:(?:(?:from|on) |(?!s(?:at|un)(?!\\p{L})))${WEEKDAY}|(?:from )?(?:(?<tomorrow>tomorrow)|today))`,
    ({ fortnight, count = fortnight ? '2' : '', weekday, tomorrow }, { now }) => {
      const start = weekday
        ? findWeekday(now, readWeekday(weekday), false).date
        : addDays<TZDate>(now, tomorrow ? 1 : 0);
      return wholeDay(addWeeks<TZDate>(start, readCount(count)));
    },
  ),
  rule(
    String.raw`${ON}${WEEKDAY} (?:week|wk|(?<fortnight>fortnight))(?! (?!(?:at|by|for|from|with|re)(?!\p{L}))\p{L}| \d\d?(?![:.\d]| ?[ap]m))`,
    ({ weekday = '', fortnight }, { now }) =>
      wholeDay(addWeeks<TZDate>(findWeekday(now, readWeekday(weekday), false).date, fortnight ? 2 : 1)),
  ),
  // As in "Ring Ann tomorrow week".
  rule(
    String.raw`${ON}(?:(?<tomorrow>tomorrow|tmrw)|today) (?:week|(?<fortnight>fortnight))(?! \d)`,
    ({ tomorrow, fortnight }, { now }) =>
      wholeDay(addDays<TZDate>(now, (tomorrow ? 1 : 0) + (fortnight ? 14 : 7))),
  ),
  rule(`in a fortnight(?:['’]s time)?`, (_, { now }) => wholeDay(addWeeks(now, 2))),
  rule('(?:at )?this time (?:(?<tomorrow>tomorrow)|next week)', ({ tomorrow }, { now }) =>
    addSpan(addDays<TZDate>(now, tomorrow ? 1 : 7), 0, 'minute'),
  ),
  rule('in half an hour', (_, { now }) => addSpan(now, 30, 'minute')),
  rule('in (?:an|one) hour and a half', (_, { now }) => addSpan(now, 90, 'minute')),
  rule(
    `${ON}(?:${WEEKDAY},? )?(?:the )?${NOT_NUMBERED_BEFORE_DATE}${BEFORE_OTHER_DATE}${DAY} ?(?:of )?${MONTH}${YEAR}(?! \\d\\d?(?:st|nd|rd|th))`,
    ({ other, timed, ...groups }, context) =>
      Number(groups.day) <= 12 && (timed !== undefined || (other !== undefined && context.isMonthFirst))
        ? null
        : readNamedMonth(groups, context),
  ),
  // As in "June 5 years old" and "Call Jan 11 am", about somebody called June or Jan, unlike "Inspection Jan 11 am".
  rule(
    String.raw`(?:(?<person>(?<=(?<!\p{L})(?:call|ring|phone|text|e-?mail|meet|see|with|ask|tell|from|for) ))|)${ON}(?:${WEEKDAY},? )?(?<!past papers? )${MONTH}\.? ${DAY}${YEAR}${NOT_BEFORE_MONTH}(?! (?:times|years|months|weeks|days|hours|minutes|kg|cm|hrs|yrs?|miles?|km|pack|uhr|uur|jahre|monate|wochen|ans|mois|anos|anni|jaar|lat|euros?|dollars|pounds|quid|people|(?:past )?papers?|mark scheme)\b)(?:(?<part>(?= [ap]m(?!\p{L})))|)`,
    ({ person, part, ...groups }, context) =>
      person !== undefined && part !== undefined ? null : readNamedMonth(groups, context),
  ),
  rule(
    String.raw`(?:the )?(?<day>\d{1,2})(?:st|nd|rd|th)${NOT_OF_MONTH}(?:(?=${BEFORE_TIME})|${AFTER_TIME})`,
    ({ day }, { now }) => findDayOfMonth(now, Number(day)),
  ),
  // As in "Dentist the 14th, 2pm", "The 14th dentist 2pm" and "2pm dentist the 14th". Small numbers can also be counts.
  rule(
    String.raw`(?:the )?(?<day>\d{1,2})(?:st|nd|rd|th)(?:(?=,${BEFORE_TIME})|(?:(?<=^(?:the \d+|[6-9]|[12]\d|3[01])\p{L}+)(?= \p{L}.*${CLOCK})|(?<=${CLOCK}.*\d\p{L}+)(?= *$))${ONLY_DAY})${NOT_COUNTED}`,
    ({ day }, { now }) => findDayOfMonth(now, Number(day)),
  ),
  rule(
    String.raw`(?:(?:on|by|due|${MOVED_TO}) (?:the )?|(?:for|until|till|before|from|after|starting|no later than) the )(?<day>\d{1,2})(?:st|nd|rd|th)(?! & \p{L})(?:(?=${BEFORE_TIME})|(?! (?!(?:at|about|with|for|all|both|${JOB})\b)\p{L}))`,
    ({ day }, { now }) => findDayOfMonth(now, Number(day)),
  ),
  rule(String.raw`(?:for )?${WEEK_OF} (?:the )?(?<day>\d{1,2})(?:st|nd|rd|th)`, ({ day }, { now }) =>
    findDayOfMonth(now, Number(day)),
  ),
  // As in "Haircut 21st with Dana 2pm".
  rule(
    String.raw`(?<=\p{L}.* )${NOT_RANKED}(?:the )?(?<day>[6-9]|[12]\d|3[01])(?:st|nd|rd|th)(?=,? (?:with|w|at|in|for|from|res|bring)(?!\p{L}).*${CLOCK})${ONLY_DAY}`,
    ({ day }, { now }) => findDayOfMonth(now, Number(day)),
  ),
  // As in "Pack up the chairs the night of the 25th".
  rule(
    String.raw`(?:on )?(?:the )?(?:morning|afternoon|evening|night) of (?:the )?(?<day>\d{1,2})(?:st|nd|rd|th)${NOT_COUNTED}`,
    ({ day }, { now }) => findDayOfMonth(now, Number(day)),
  ),
  // As in "Pay the rent by the 30".
  rule(String.raw`(?:due |by |before |on )+the (?<day>1[3-9]|2\d|3[01])(?= *$)`, ({ day }, { now }) =>
    findDayOfMonth(now, Number(day)),
  ),
  // As in "Clinic closed 15th no patients".
  rule(
    String.raw`(?<=\p{L}.* )(?<!(?:for|and|or|to) )${NOT_RANKED}(?:the )?(?<day>[6-9]|1\d|2[04-9])th(?= \p{L}+ \p{L})${ONLY_DAY}${NOT_COUNTED}`,
    ({ day }, { now }) => findDayOfMonth(now, Number(day)),
  ),
  // As in "Mum 84 on the 19th cake".
  rule(String.raw`on the (?<day>[6-9]|[12]\d|3[01])(?:st|nd|rd|th)${NOT_COUNTED}`, ({ day }, { now }) =>
    findDayOfMonth(now, Number(day)),
  ),
  // As in "Rent 1st of the month" and "Invoice on the 15th of next month".
  rule(
    String.raw`(?:(?:due )?(?:by|before|on) )?(?:the )?(?<day>\d{1,2})(?:st|nd|rd|th) (?:(?:of )?(?<next>next)|of (?:(?:the|this) )?) ?month`,
    ({ day, next }, { now }) =>
      next
        ? findDayOfMonth(addMonths<TZDate>(startOfMonth(now), 1), Number(day))
        : findDayOfMonth(now, Number(day)),
  ),
  // As in "Meeting 2nd Monday of February", "Test the backup last fri of the month" and "Choir 2nd Tuesday".
  rule(
    `(?<!\\d(?:st|nd|rd|th) (?:and|&|\\+) )(?:(?:due )?(?:by|before|on) )?(?:the )?(?<count>1st|2nd|3rd|4th|first|second|third|fourth|last) ${WEEKDAY}(?<rest> (?:of |in )(?:(?:(?<next>next)|the|this) )?month| (?:of |in )?${MONTH})?(?! (?:back|job|off|girl|boy|of|in)(?!\\p{L}))(?:(?<timed>(?= (?:${HOUR}))|(?<=\\d ?[ap]m \\p{L}+ \\p{L}+)(?= *$))|)`,
    ({ count = '', weekday, rest, next, month, timed }, { now }) => {
      // "Last Friday" has passed, and "first Monday" often tells a thing, as in "First Monday back".
      if (rest === undefined && !/^\d/.test(count) && (timed === undefined || count === 'last')) return null;
      const start = startOfMonth<TZDate>(now);
      const ahead = month
        ? (MONTHS.indexOf(month.slice(0, 3)) - now.getMonth() + 12) % 12
        : Number(next !== undefined);
      const find = (ahead: number) =>
        findCountedWeekday(addMonths<TZDate>(start, ahead), count, readWeekday(weekday));
      const found = find(ahead);
      const later = find(ahead + (month ? 12 : 1));
      if (found < startOfDay(now)) return wholeDay(later);
      return { ...wholeDay(found), next: isSameDay(found, now) ? later : undefined };
    },
  ),
  // As in "Rent due the first" and "Rent due first of the month".
  rule(
    String.raw`(?:(?:(?:due|by|before|on) )+the (?=\p{L}+ *$)|(?:due )?(?:(?:by|before|on) )?(?:the )?(?=\p{L}+ of (?:the )?month))(?<word>${ORDINALS.join('|')})(?: of (?:the )?month)?`,
    ({ word = '' }, { now }) => findDayOfMonth(now, ORDINALS.indexOf(word) + 1),
  ),
  // As in "Rent 1st" and "Books due back 7th".
  rule(
    String.raw`(?<=\p{L}.* \(?)(?:(?:before|after|until|till|til|for|from) )?(?:(?<!(?<!\p{L})(?:henry|edward|george|charles|louis|on|in|of|from|was|be|came|until|read|fix|do) )the |${NOT_RANKED})(?<day>\d{1,2})(?:st|nd|rd|th)(?=[!.)]* *$| [-–] |,? ?\p{Sc}|(?<=(?:[6-9]|\d\d)\p{L}+),? (?:(?!book)(?:${JOB})|bring|book (?:a )?table)(?!\p{L}))`,
    ({ day }, { now }) => findDayOfMonth(now, Number(day)),
  ),
  rule(String.raw`(?:the )?(?<day>\d{1,2})(?:st|nd|rd|th)${NOT_COUNTED}`, ({ day }, { now }) => {
    const found = findDayOfMonth(now, Number(day));
    return found && { ...found, needsWeekday: true };
  }),
  // As in "Friday 19". Smaller numbers are more likely an hour, and so are those up to 24 if that day is no Friday.
  rule(
    String.raw`(?<day>1[3-9]|[23]\d)(?! (?!(?:at|with|w|for|from|by|before|after|until|till|around|noon|half|quarter|re|about|and|breakfast|brunch|lunch|dinner|party)\b)\p{L}| ?[-–] ?\d)`,
    ({ day }, { now }) => {
      const found = findDayOfMonth(now, Number(day));
      return found && { ...found, needsWeekday: true, isOfAnyMonth: Number(day) > 24 };
    },
  ),
  // Right before a time it is a date also after such words, as in "Dress fitting 1/22 4:30pm".
  rule(
    String.raw`(?:(?<=${MONTH} )|)(?:(?=(?!1/[234] |3/4 )\d\d?/\d\d?,? \d\d?(?:[:.]\d\d| ?[ap]m|[ap](?!\p{L}))|[\d/]*(?:1[3-9]|2\d|3[01])(?!\d),? (?:at |@ ?)\d)|${NOT_NUMBERED}${NOT_A_SIZE}${NOT_A_MEASURE})${ON}(?<first>\d\d?)/(?<second>\d\d?)(?:/(?<year>${NUMERIC_YEAR}))?(?:${FRACTION}(?<fraction>)|)${NOT_AN_AMOUNT}${NOT_A_MARK}${NOT_BEFORE_MONTH}`,
    (groups, context) => {
      // "Jan 9/10" are two days.
      if (groups.month && Number(groups.second) === Number(groups.first) + 1) return null;
      const found = findNumericDay(groups, context);
      return found && { ...found, needsWeekday: !groups.on && groups.fraction !== undefined };
    },
  ),
  // As in "Dentist 24.02 2pm" and "Physio weds 24.02", but not in "Amazon Friday 24.02", which is another weekday.
  rule(
    String.raw`${NOT_NUMBERED}(?<first>1[3-9]|2\d|3[01])\.(?<second>0?[1-9]|1[0-2])(?:(?<timed>(?=,? (?:at )?\d\d?(?:[:.]\d\d| ?[ap]m)))|(?<=${OTHER_DAY} (?:2[4-9]|3[01])\.\d\d)(?= *$))`,
    ({ timed, ...groups }, context) => {
      const found = findNumericDay(groups, context);
      return found && { ...found, needsWeekday: timed === undefined };
    },
  ),
  // As in the American "Dinner 01-15", but not in "Part 01-15".
  rule(String.raw`${NOT_NUMBERED}(?<first>0\d)-(?<second>[0-3]\d)`, (groups, context) =>
    context.isMonthFirst ? findNumericDay(groups, context) : null,
  ),
  // As in the American "Estimate 1-15 3pm".
  rule(
    String.raw`${NOT_NUMBERED}(?<first>\d\d?)-(?<second>1[3-9]|2\d|3[01])(?=,? (?:at |@ ?)?\d\d?(?::\d\d| ?[ap]m))`,
    (groups, context) => (context.isMonthFirst ? findNumericDay(groups, context) : null),
  ),
  rule(
    String.raw`${NOT_NUMBERED}${ON}(?<first>\d\d?)(?<mark>[.-])(?<second>\d\d?)\k<mark>(?<year>${NUMERIC_YEAR})`,
    findNumericDay,
  ),
  // As in the German "am 5.1.". The last dot tells it from a version or an amount, unless it ends a sentence.
  rule(
    String.raw`${NOT_NUMBERED}(?:(?<am>(?:am|bis|zum|ab) )|${ON})(?<first>\d\d?)\.(?<second>\d\d?)\.`,
    (groups, context) => {
      const found = findDottedDay(groups, context);
      const isClear = groups.am ?? groups.on ?? !context.isMonthFirst;
      return found && { ...found, needsTime: !isClear && Number(groups.first) <= 12 };
    },
  ),
  rule(String.raw`${ON}(?<year>20\d\d)-(?<month>\d\d)-(?<day>\d\d)`, ({ year, month, day }, { now }) =>
    findCalendarDay(now, Number(day), Number(month) - 1, year),
  ),
];
