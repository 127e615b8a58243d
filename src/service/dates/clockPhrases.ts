import { MONTH_NAME, MOVED_TO, NOT_BEFORE_MONTH, OTHER_DAY, TO } from './dayPhrases';
import {
  AFTER_EVENT,
  CONTACT,
  EVENT_WORD,
  NOT_A_THING,
  ONE_EVENT,
  TIMED_EVENT,
  TIMED_THING,
  UNPRICED,
} from './eventWords';
import { NOT_NUMBERED } from './numberedWords';
import { COUNTS, phraseRule } from './PhraseRule';
import { JOB } from './wordsAround';

export interface TimeOfDay {
  /** The possible hours, most likely first: "at 8" can mean 8 or 20. */
  readonly hours: readonly number[];
  /** Whether the first hour is the likely one even if it has passed today, as with "10h". */
  readonly isFirstLikely?: boolean;
  /** Negative for a time before the hour, as with "quarter to 8". */
  readonly minutes: number;
  /** Whether the phrase has the minutes in digits, as in "6:05", which a 24-hour clock shows only in the morning. */
  readonly hasMinutes?: boolean;
  /** Whether this time is the start of a time range. */
  readonly isInterval?: boolean;
  /** Whether the range ends too late for an evening, as in "Friday 9-5". */
  readonly isDaytime?: boolean;
  /** Whether the phrase names no hour, as with "this evening". */
  readonly isPartOfDay?: boolean;
  /** Prevents a time that has passed from rolling over to tomorrow, as with "tonight". */
  readonly isToday?: boolean;
  /** Whether the phrase stands for the end of a day that is named beside it, as with "by midnight on Friday". */
  readonly isEndOfDay?: boolean;
  /** Whether the phrase counts as a time only next to a day, as with a bare "morning". */
  readonly needsDay?: boolean;
  /**
   * Whether the phrase is a time only right after a day, as with the 8 in "tomorrow 8" and the evening in "Friday
   * evening". In "Quiz night on Friday", the night is what takes place.
   */
  readonly followsDay?: boolean;
  /** The time zone that is named after the time, as in "3pm EST". */
  readonly timeZone?: string;
}

/** False for words such as "tonight", which leave the hour open. */
export function hasExactTime(clock: TimeOfDay | undefined): boolean {
  return clock !== undefined && !clock.isPartOfDay;
}

type Groups = Readonly<Record<string, string | undefined>>;

const PARTS_OF_DAY: Record<string, number> = {
  morning: 9,
  morn: 9,
  afternoon: 14,
  aftn: 14,
  aft: 14,
  evening: 18,
  eve: 18,
  night: 20,
  nite: 20,
  tonight: 20,
  tonite: 20,
  '2nite': 20,
};

const TONIGHT = '(?:tonight|tonite|2nite)';
const isTonight = (part = '') => new RegExp(`^${TONIGHT}$`).test(part);

/** Includes the German "um", which follows numeric dates as in "5.1. um 19:30". */
const AT = `(?:(?:${MOVED_TO}|due(?: at| by)?|at|by|b4|around|before|after|from|until|till|for|um) |[@~] ?)?`;
const HOUR_WORD = `(?<hourWord>${COUNTS.join('|')})`;
const DIGITS = String.raw`(?<hour>\d\d?)(?:[:.](?<minute>[0-5]\d))?`;
/** The "am" of the German "Tisch für 4 am Freitag" and "Zimmer 3-5 am Freitag" belongs to the day. */
const NOT_BEFORE_GERMAN_DAY = String.raw`(?!(?<= am) (?:(?:kommenden|nachsten) )?(?:\p{L}+tag|mittwoch|wochenende|\d\d?\.)(?!\p{L}))`;
/** The "am" of the German "um 3 am Bahnhof" belongs to the place. */
const AM_PM = String.raw` ?(?<half>[ap])(?:m|\.m\.?)(?<!(?<!\p{L})um \d\d?(?:[:.]\d\d)? am)${NOT_BEFORE_GERMAN_DAY}`;
const END_AM_PM = ` ?(?<endHalf>[ap])m${NOT_BEFORE_GERMAN_DAY}`;
const PART = `(?<part>${Object.keys(PARTS_OF_DAY).join('|')})`;
/** Captures whether the number can be a quantity, as in "Look at 5 flats". */
const QUANTITY = String.raw`(?:(?<quantity>(?= (?!(?:on|in|to|from|with|for|and|at|about|after|before|a week|a fortnight|outside|re|w|via|near|if|when|unless|no|not|then|nye|hogmanay|new year['’]?s|christmas|xmas|boxing|sharp|prompt|onwards?|this|next|every|to(?:day|morrow|night)|tmrw?|tomo|tomoz|tmoz|2moz|tomorr?o|2moro|\p{L}+day|mon|tues?|weds?|thu(?:rs?)?|fri|sat|sun|am|heute|morgen|\p{L}+tag|mittwoch|mit|nicht|beim?|im|avec|chez|con|met|bij|med|hos|[ecmp][sd]t|gmt|bst|utc|cet|[cemp]t)\b)\p{L}))|)`;
/** What can be counted. Only English plurals are easy to tell, unlike places such as "nandos" and "Toms house". */
const COUNTED = String.raw`(?!nandos|\p{L}+s (?:house|place|flat|hall|cent(?:re|er)|club|ground|field|pitch|court|studio|room|school)(?!\p{L}))(?:\p{L}+ )?(?!this )(?:\p{L}+[^s\P{L}]s|people|ppl|pax|missing|left|gluten|vegan|vegetarian|(?<=\d )(?:year|yr|month|week|day|mile|page|foot|inch|bed|star|large|medium|small|dozen|more|new|of)|persons?|children|men|women|kg|km|cm|mm|ml|min|h|x)(?!\p{L})`;
/** Follows a house number, as in "Viewing at 12 Elm Road". */
const STREET = String.raw`(?:\p{L}+ ){1,2}(?:road|rd|street|st|avenue|ave|lane|drive|close|crescent|court|terrace|grove|gardens|mews)(?!\p{L})`;
/**
 * Captures whether a range is a time even before another word, as in "Friday 8-10 plumber" and "Freitag 8-10 Lindenweg 4", but
 * not in "Friday 8-10 guests".
 */
const NOT_COUNTED = String.raw`(?:(?<notCounted>(?= \p{L}+\.? \d)|(?<=(?:day|tomorrow|tonight|tmrw?|tomo|mon|tues?|weds?|thu(?:rs?)?|fri|sat|sun|\d(?:st|nd|rd|th)|(?:(?:jan|febr|march|apr|may|june?|july?|aug|sept|oct|nov|dec)\p{L}*|feb|mar|sep)(?: \d\d?(?:st|nd|rd|th)?)?|\d/\d\d?),? (?:(?:by|before|after|around|from) )?\d\S*(?: (?:to|till?|until) \d\d?)?)(?! ${COUNTED}))|)`;
/** Captures whether the number belongs to an event, as in "Dentist 9.30 Friday", rather than being an amount. */
const EVENT = `(?:(?<event>${AFTER_EVENT})|)`;
/** Captures whether the text is about money, as in "Dinner money 8.50 Friday". */
const PRICED = String.raw`(?:(?<priced>(?<=(?<!\p{L})(?:money|fares?|fees?|prices?|costs?|tickets?|pass|uniforms?(?! sale)|(?<!(?:meet|ring|call|text|see|with|for|and|^) ?)bills?|invoices?(?! to )|subs|expenses|deposit|(?<!to (?:the )?)tips?(?! run)|rent|buy|donate|charge|version|rechnung|preis)(?!\p{L}).*))|)`;
/** Captures whether a number without a dot can be an amount, as in "Order 230 Friday". */
const ORDERED = String.raw`(?:(?<ordered>(?<=(?<!\p{L})(?:(?:raise|order|print|pay|give|owe|lend|refund|transfer|sell|sold|bought|valued?|priced?|listed|offer(?:ed)?)(?!\p{L}).*|(?:no\.?|number) \d+)))|)`;
const MONTH = `(?:${MONTH_NAME})(?!\\p{L})`;
const ANY_DAY = String.raw`(?:${OTHER_DAY}|\d(?:st|nd|rd|th)? ${MONTH}|${MONTH} \d\d?)`;
/** A day that begins or ends a title, as in "15 Jan dentist 2-4". */
const OUTER_DAY = String.raw`(?:(?:on|by|next|this|the) )?(?:${OTHER_DAY}|nye|(?:new year['’]?s|christmas|xmas) (?:eve|day)|boxing day|\d\d?(?:(?:st|nd|rd|th)(?: ${MONTH})?| ${MONTH})|(?!1/[234]|[23]/[34])\d\d?/\d\d?|${MONTH} \d\d?(?:st|nd|rd|th)?)`;
/**
 * Captures whether the time ends a title that begins with its day, as in "Fri dentist 8.10". On a 24-hour clock, it can also
 * follow a later day, as in "Poetry night Thurs in the shop 19.30", and so can a range, as in "Training Thurs hall 4-5.30".
 */
const AFTER_WEEKDAY = String.raw`(?:(?<afterWeekday>(?<=^${OUTER_DAY} .*|(?<!\p{L})${ANY_DAY} (?!.*(?:won|lost|drew|beat|scored?) ).* (?:(?:[1-9]|1\d|2[0-3])\.(?:00|15|30|45)|\d\d?(?:[.:]\d\d)?${TO}\d\d?(?:[.:]\d\d)?))(?= *$))|)`;
/** The same for an hour, as in "Mon dentist 3". */
const LAST_OF_DAY = String.raw`(?:(?<lastOfDay>(?<=^${OUTER_DAY}:? .*|(?<!\p{L})${ANY_DAY} .*(?:doors|ko|kick[- ]?off|meet|leaves?|starts?|arrive|sound ?check|drop[- ]?off|pick[- ]?up|collect|load[- ]in|get[- ]in|dinner|lunch|tea|show) \d\d?)(?= *$|, \p{L}))|)`;
/** As in "Dinner 7 with Ann Friday". */
const BEFORE_LAST_DAY = `(?:(?<beforeLastDay>(?= (?:with|w|from|at) .* ${OUTER_DAY} *$))|)`;
/**
 * Captures whether the time begins a title that ends with its day, as in "4.30 Tom Weds" and "2-4 dentist 15 Jan". A full quarter
 * can also follow other words, as in "Mrs Lee 11.15 patio quote Friday".
 */
const BEFORE_WEEKDAY = String.raw`(?:(?<beforeWeekday>(?<=^(?:from )?\d\d?(?:\.\d\d|(?:[.:]\d\d)?${TO}\d\d?(?:[.:]\d\d)?)| (?:[1-9]|1\d|2[0-3])\.(?:00|15|30|45))(?! ${COUNTED}(?<!${OTHER_DAY}))(?= .* ${OUTER_DAY} *$))|)`;
/**
 * Captures whether the number is the hour of something that has one, as in "Dentist 3.45" and "4.15 pick up Sam", unlike in
 * "Coffee 3.45".
 */
const TIMED = String.raw`(?:(?<timed>(?<= time \d\d?\.\d\d)(?= *$)|(?<=(?:(?<!\p{L})(?:cash(?:ing)?|set|lock|open) up |^(?:walk|feed|bath|lock|put|let|switch|take|leave|be) .*|(?<!\p{L})tea )\d\d?\.(?:00|15|30|45))(?= *$)|(?<=\.(?:00|15|30|45))(?= *$)${AFTER_EVENT}|(?<=${TIMED_EVENT}.*)(?:(?= *$)|(?<=\.(?:00|15|30|45))|(?= (?:to|with|w|at|in|for|from|re|room) ))|(?<=\.(?:00|15|30|45))(?= (?:start|call|finish|ceremony|kick-?off|service|doors|arrival|check-?in)(?!\p{L}))|(?<=\.(?:00|15|30|45))(?= (?:to|at|outside|after|before|don['’]?t|wear|bring) )${AFTER_EVENT}|(?= (?:train|bus|flight|ferry|coach|ko|kick-?off|tee[- ]?off)(?!\p{L}))|(?<=(?<!\p{L})(?:tee(?:[- ]?off)?|ko|kick[- ]?off|meet|arriv(?:es?|ing)|lands|departs?) \d\d?\.\d\d)|(?<=(?<!\p{L})(?:table|booked) \d\d?\.\d\d)(?= for \d)|(?<=${UNPRICED}.*)|(?<=^(?:at )?\d\d?\.(?:00|15|30|45))(?= (?:${ONE_EVENT}|(?:${JOB})(?!\p{L}))))|)`;
/**
 * Captures whether the text is about things that are counted or numbered, as in "Read 3-5 Friday" and "Won 2-3 Saturday", or
 * has another time, as in "Kim 3-5 Friday 2pm".
 */
const LISTED = String.raw`(?:(?<listed>(?<=(?<!\p{L})(?:read|buy|order|print|do|solve|study(?! group)|revise|learn|practi[sc]e|homework|hw|(?:haus)?aufgaben|mathe|maths?|algebra|vocab|spellings?|problems?|questions?|exercises?|tasks|items|steps|slides|invoices|episodes|sections|levels|grades|rooms|floors|tables|beds|lanes|rows|seats|groups|squads|patients|psalms|verses|scenes|buses|boxes|crates|drawers|paintings|flats|plots|units|houses|apartments|bays|stalls|lots|rounds|tests|periods|boilers|radiators|parts|sheets|phases|bars|invite|years|ages?|aged|sizes?|jeans|shoes|bake(?! sale)|cut|lost|won|beat|drew|scored?|u\d\d?)(?!\p{L}).*)|(?= \p{L}+,? (?:at )?\d\d?(?::\d\d| ?[ap]m)))|)`;
const AFTER_EVENT_OR_CALL = `(?:${AFTER_EVENT}|(?<=${CONTACT}.*))`;
/**
 * The same for a number alone, as in "Crew meeting 7 Monday" and "Ring Tom 4 on Friday", but not in "Dinner for 7 Friday" and
 * "Tennis court 2 Friday".
 */
const EVENT_HOUR = String.raw`(?:(?<hasEvent>(?<!(?<!\p{L})(?:for|with|of|and|to|court|pitch|field|lane|class|team|order|table|bag|plan|week|day|year|number|no|x|exam|mock|lecture|(?<!pub )quiz) \d\d?)${AFTER_EVENT_OR_CALL}(?! ${STREET}))|)`;
/** Rejects a difference, as in "Cut the price by 5", "Turn it down by 2" and "2 by 4", unlike in "Finish draft 2 by 4". */
const NOT_A_DIFFERENCE = String.raw`(?<!(?<!\p{L})(?:(?:increase|raise|reduce|cut|lower|divide|multiply|scale|shorten|extend|move(?! (?:the |my )?(?:car|van|truck|bins?)(?!\p{L}))|shift|won?|win|lost?|lose)(?!\p{L}).*|(?<!(?<!\p{L})(?:set|pick(?:ed)?|pack(?:ed)?|clean(?:ed)?|wrap(?:ped)?|tid(?:y|ied)|finish|get) )up|down|late|(?<=(?:^|cut|buy|get|order|into|print|photos?|frame|rug|boards?|timber|lumber|plywood) ?)\d\d?) by \d\d?(?:\.\d\d)?)`;
/** Rejects a quantity or version, as in "Invite around 10" and "Upgrade from 12", but not the hour in "Leave around 8". */
const NOT_A_QUANTITY = '(?<!(?<!(?:leav(?:e|ing)|arriv(?:e|ing)|home|back|here) )(?:around|from) \\d\\d?)';
/**
 * Captures whether the number is an hour because the title or its main part ends there, as in "Collect the suit before 6",
 * "Party from 7" and "Leave by 4 to beat the traffic".
 */
const LAST_HOUR = `(?:(?<last>(?=[!.]* *$|, \\p{L}| (?:to(?= \\p{L})|if|at|for (?:the|my|a)|so|or|when|unless|because|about)(?!\\p{L}))${NOT_A_DIFFERENCE}(?:${NOT_A_QUANTITY}|${AFTER_EVENT_OR_CALL}))|)`;
/**
 * Captures whether the task follows the number, as in "Friday 3 dentist" and "Friday 3 call Ann", but not in "Friday 3 parcels",
 * "Friday 10 party bags" and "Friday 3 phone calls".
 */
const BEFORE_TASK = String.raw`(?:(?<task>(?! ${STREET})(?= (?:${ONE_EVENT}(?! \p{L}+[^s\P{L}]s(?!\p{L}))|(?:${JOB})(?!\p{L}| (?:calls|backs|offs|ups|jobs)(?!\p{L})))))|)`;
/**
 * Captures whether four digits begin a title as the hour of an event, as in "1400 handover Monday" and "1400 budget call Monday",
 * but not in "1500 flyers Friday", "1230 Main St viewing Friday" and "2015 audit Friday".
 */
const FIRST_OF_EVENT = String.raw`(?:(?<first>(?<=^(?!20)\d\d(?:00|15|30|45))(?! ${STREET})(?= (?:\p{L}+ )?(?:${ONE_EVENT}|(?:${TIMED_THING})(?!\p{L})))(?= .* ${OUTER_DAY} *$))|)`;
/** Captures whether only an hour can stand there, as in "Concrete 8 sharp Friday", but not in "8 sharp knives Friday". */
const SHARP = String.raw`(?:(?<sharp>(?= (?:sharp|prompt)(?!\p{L}| (?!${OTHER_DAY})\p{L})))|)`;
/** The same for a time zone, as in "Zoom with Ann 11 CT". */
const ZONED = String.raw`(?:(?<zoned>(?<=(?<!\p{L})(?:call|dial|zoom|phone|teams|meeting|mtg|webinar|interview|demo|sync|class|lesson|training|stand-?up)(?!\p{L}).*)(?= (?:[cemp][sd]?t|gmt|bst|utc|cet)(?!\p{L}| \d)))|)`;
/** Rejects the end of a night, as in "Late bar till 1 Saturday", which is on the next day. */
const NOT_END_OF_NIGHT = String.raw`(?<!(?<!\p{L})(?:bar|party|club|disco|dj|pub|gig|rave)(?!\p{L}).* (?:until|till?) [1-4])`;
/** Unlike in "Meeting room 2-4 Friday". */
const UNNUMBERED = `(?:(?<unnumbered>${NOT_NUMBERED})|)`;
/** Rejects the 6a in "Class 6a Monday" and "Room 6a Monday". */
const NOT_A_CLASS = String.raw`(?<!(?<!\p{L})(?:class|year|yr|form|set|bus|house|number|no|pay) )${NOT_NUMBERED}`;
/** What has a ratio, with the word right before it. */
const RATIO_BEFORE =
  'scale|ratio|details?|models?|plans?|sections?|drawings?|elevations?|gear(?:box)?|ma(?:ß|ss)stab|ubersetzung|getriebe';
const RATIO_AFTER = 'scale|layout|drawing|model|plan|gear(?:box)?|ma(?:ß|ss)stab|zeichnung|modell|verdunnen';
const MIXTURE =
  'split|passage|cells|mortar|concrete|squash|dilut|antibod|trypsin|verdunn|antikorper|dilui|anticorps';
/** Rejects a ratio, as in "Dilute 1:10", "Print 1:50 layout" and "Gearbox 1:25". */
const NOT_A_RATIO = String.raw`(?<!(?<!\p{L})(?:${RATIO_BEFORE}) )(?!(?<=(?:${MIXTURE}).* )1:|1:\d\d (?:${RATIO_AFTER})(?!\p{L}))`;
const MEAL = 'breakfast|brunch|lunch|dinner|supper';
/** Captures whether the text is about something short, so that "Dentist 10 to 3" is no range. */
const SHORT = String.raw`(?:(?<short>(?<=(?<!\p{L})(?:pick ?up|pick \p{L}+ up|collect|fetch|dentist|doctors?|gp|vet|jabs?|appt|appointment|haircut|school run|physio|optician|nurse|train|bus)(?!\p{L}).*))|)`;
const FRACTIONS: Record<string, number> = { half: 30, 'quarter past': 15, 'quarter to': -15 };

const rule = phraseRule<unknown, TimeOfDay>;

function getHours({ hour: digits = '', minute, hourWord, half, part }: Groups): number[] {
  const hour = hourWord ? COUNTS.indexOf(hourWord) + 1 : Number(digits);
  if (hour > (half ? 12 : 24) || (hour === 24 && Number(minute) > 0)) return [];
  if (half) return [(hour % 12) + (half === 'p' ? 12 : 0)];
  const isNight = /ni(?:ght|te)$/.test(part ?? '');
  if (isNight && (hour === 12 || hour < 4)) return [(hour % 12) + 24];
  if (hour >= 12 || digits.startsWith('0')) return [hour];
  if (part) return [part.startsWith('morn') ? hour : hour + 12];
  // Assume waking hours: "at 5" means 17:00, while "at 8" can mean 8:00 or 20:00.
  return hour < 7 ? [hour + 12, hour] : [hour, hour + 12];
}

const isOfEvent = ({ event, unnumbered }: Groups) => event !== undefined && unnumbered !== undefined;

function readClock(groups: Groups): TimeOfDay | null {
  const hours = getHours(groups);
  const isToday = isTonight(groups.part) || groups.lead === 'this';
  const needsDay = groups.quantity !== undefined;
  const hasMinutes = groups.minute !== undefined;
  const minutes = Number(groups.minute ?? 0);
  return hours.length > 0 ? { hours, minutes, hasMinutes, isToday, needsDay } : null;
}

/** Returns the start of a range. It takes its am/pm from the end, or the opposite one as in "11 to 1pm". */
function readInterval(groups: Groups): TimeOfDay | null {
  const { hour, half, endHour, endHalf } = groups;
  const isOtherHalf = Number(hour) % 12 > Number(endHour) % 12;
  const startHalf = endHalf && isOtherHalf ? { a: 'p', p: 'a' }[endHalf] : endHalf;
  const clock = readClock({ ...groups, half: half ?? startHalf });
  // In "Interview 2 - 1pm", the first number isn't an hour.
  if (!half && clock?.hours.every((hour) => hour > 0 && hour < 5) && isOtherHalf) return null;
  // The end of "6-14" tells that the start is in the morning.
  const isExact = !half && Number(endHour) > 12;
  const isDaytime = isOtherHalf && Number(endHour) % 12 >= 3;
  // "7-3:30" can't begin in the evening either.
  const isMorning = isExact || (isDaytime && !half && Number(hour) > 5 && Number(hour) < 10);
  return clock && { ...clock, isInterval: true, isDaytime, ...(isMorning && { hours: [Number(hour)] }) };
}

const getHalfDay = (half = ''): TimeOfDay => ({
  hours: [half.startsWith('a') ? 9 : 14],
  minutes: 0,
  isInterval: true,
  isPartOfDay: true,
});

const LEAD_AND_PART = `(?:(?<lead>in the|this) )?${PART}`;

/** Unlike "tonight" and "this evening", a bare "evening" is a time only after a day. */
function onlyAfterDay({ lead, part }: Groups): Partial<TimeOfDay> {
  const isBare = !lead && !isTonight(part);
  return { needsDay: isBare, followsDay: isBare };
}

const UNTIL = String.raw`${TO}(?<endHour>\d\d?)`;

/** Rejects amounts such as "2.50 euros" and "2.30 wide". */
const NOT_AN_AMOUNT = String.raw`(?! ?(?:euros?|eur|pounds?|dollars?|quid|kg|g|lbs?|oz|m|cm|mm|km|k|l|ml|litres?|met(?:re|er)s?|miles?|hours?|h|min(?:ute)?s?|long|wide|high(?! (?:street|st|road|school)(?!\p{L}))|deep|thick|per|each)(?!\p{L}))`;

/** English phrases for a time of day. */
export const CLOCK_PHRASES = [
  rule(`${AT}${DIGITS}${AM_PM}(?:(?:-| )ish)?(?: tonight)?`, readClock),
  // As in "Flight Friday 615 am", but not in "Order 130 pm filters" and the German "Tisch 130 am Fenster".
  rule(
    String.raw`${AT}(?<hour>[1-9]|1[0-2])(?<minute>15|30|45) (?<half>[ap])m(?! (?!${OTHER_DAY})\p{L})`,
    readClock,
  ),
  // With a space, "100 am" can be an amount and a German word.
  rule(String.raw`${AT}(?<hour>\d\d?)(?<minute>[0-5]\d)(?<half>[ap])m`, readClock),
  // As in "Flight Friday 725a" and "Demo Thursday 130p", but not in "Room 205a Friday".
  rule(`${NOT_A_CLASS}${AT}(?<hour>[1-9]|1[0-2])(?<minute>[0-5][05])(?<half>[ap])`, (groups) => {
    const clock = readClock(groups);
    return clock && { ...clock, needsDay: true };
  }),
  // As in "Lunch with Tom 12", "Dinner w/ Ann 7 at Mario's" and "Dentist 3".
  rule(
    String.raw`(?<=(?:(?:(?<!\p{L})(?:(?:${MEAL}|coffee|drinks|beers?|zoom|call|catch[- ]?up|meeting|mtg) (?:with |w/? ?)|(?:${MEAL}|drinks) (?=\p{L}+ \d\d? ?(?:@|at )))|^(?:meet|call|ring|phone)${NOT_A_THING} )(?!(?:jan|april|may|june|class|year|group|table|room|team|size|extension|ext|number|for) )\p{L}+(?: (?:(?:and|&) )?(?!\p{L}*s )\p{L}+)? |^(?!(?:book|plan|prep|arrange|set) )\p{L}+ (?:mtg|meeting) |^(?:${MEAL}|dentist|doctor|gp|vet|physio|optician|haircut|hairdresser|barber|wake up|alarm) ))(?<!(?<!\p{L})(?:flat|ward|unit|plot|bed|studio|block|day|ep|episode|house|office|gate|apt|apartment|suite|site|store|branch|line|option|phase|stage) )(?<hour>[1-9]|1[0-2])(?= *$| ?@ ?\p{L}| at \p{L})`,
    readClock,
  ),
  // As in "Dentist Thursday 2 30pm" and "Haircut Saturday 9 45".
  rule(`${AT}(?<hour>[1-9]|1[0-2]) (?<minute>15|30|45)(?<half>[ap])m`, readClock),
  rule('(?<hour>[1-9]|1[0-2]) (?<minute>15|30|45)(?= *$)', (groups) => {
    const clock = readClock(groups);
    return clock && { ...clock, needsDay: true, followsDay: true };
  }),
  // As in "Monday 8:45a" and "Saturday 9a-5p".
  rule(String.raw`${AT}(?<hour>\d\d?):(?<minute>[0-5]\d)(?<half>[ap])`, readClock),
  // As in "Gym 6a tomorrow", but not in "Class 6a Monday".
  rule(
    String.raw`${NOT_A_CLASS}(?:at |@ ?)?(?<hour>[1-9]|1[0-2])(?<half>[ap])(?:(?<last>(?:(?<=(?<!\p{L})${ANY_DAY} .*|(?:at |@ ?)\d+[ap])|${AFTER_EVENT_OR_CALL}(?<!(?:lesson|assembly|detention|evening) \d+a))(?= *$| (?:sharp|prompt) *$| [ECMP][SD]?T(?!\p{L})))|)`,
    (groups) => {
      const clock = readClock(groups);
      // As in "Meet Saturday, warm-up 7a" and "Pickup 9a".
      return clock && { ...clock, needsDay: groups.last === undefined };
    },
  ),
  rule(
    String.raw`(?:from )?(?<hour>\d\d?)(?::(?<minute>[0-5]\d))?(?<half>[ap])(?: ?[-–] ?| to )\d\d?(?::[0-5]\d)?[ap]`,
    (groups) => {
      const clock = readClock(groups);
      return clock && { ...clock, isInterval: true };
    },
  ),
  // "5:30 min" is a duration.
  rule(
    String.raw`${NOT_A_RATIO}(?<at>${AT})(?<hour>\d\d?):(?<minute>[0-5]\d)(?:-?ish)?(?! (?:min(?:ute)?|h(?:(?:ou)?r)?)s?\b)(?:(?<event>${AFTER_EVENT_OR_CALL})|)`,
    (groups) => {
      const clock = readClock(groups);
      // Without a day, "1:20" is more likely a ratio, as in "Stain cells 1:20". Few things begin at such minutes.
      const isUnclear = !groups.at && groups.event === undefined;
      const canBeRatio = isUnclear && groups.hour === '1' && Number(groups.minute) % 15 > 0;
      return clock && { ...clock, needsDay: canBeRatio };
    },
  ),
  rule(String.raw`${AT}(?:(?<hour>\d\d?) (?:o['’ ]?clock|uhr)|${HOUR_WORD} o['’ ]?clock)`, readClock),
  // With minutes, the word after it is no quantity, as in "Tom at 4.45 football Friday".
  // So isn't the one in "Dinner at 7 Olive Garden", unlike in "Meeting at 2 locations".
  rule(
    `(?:at |@ ?)${DIGITS}(?:ish)?${NOT_AN_AMOUNT}${QUANTITY}(?:(?<event>${AFTER_EVENT_OR_CALL}(?! (?:${COUNTED}|${STREET})))|)`,
    ({ quantity, ...groups }) =>
      readClock((groups.minute ?? groups.event) === undefined ? { ...groups, quantity } : groups),
  ),
  rule(`at ${HOUR_WORD}${QUANTITY}`, readClock),
  rule(
    `(?:at|by|before|after|around|until|till|from) ${DIGITS} (?:(?<lead>in the|this|at) )?${PART}`,
    readClock,
  ),
  // As in "Handover 2130 tonight" and "Call mom 730 tonight", but not in "Transfer 2000 tonight".
  rule(
    `(?<hour>[5-9]|1[0-2]|1[7-9]|2[0-3])(?<minute>15|30|45|(?<=(?:1[7-9]|2[0-3]))00)${ORDERED} (?<part>${TONIGHT})`,
    (groups) => (groups.ordered === undefined ? readClock(groups) : null),
  ),
  rule(`(?<part>${TONIGHT}) (?:at )?(?<hour>[5-9]|1[0-2])(?<minute>15|30|45)`, readClock),
  // As in "Ring mum 7 tonight", "Bus 7.30 tonight" and "Keys 3 this afternoon", but not in "Dinner for 6 tonight" and "Insulin
  // 10 tonight".
  rule(
    String.raw`${UNNUMBERED}(?:${MOVED_TO} )?(?<!(?<!\p{L})(?:for|with|read|buy|order|do|make|bring|need|get|invite|watch|take|insulin|melatonin|dose|tablets?|and|\d to|&) )${DIGITS}(?:-?ish)? (?:(?<lead>this) |(?=${TONIGHT}))${PART}`,
    (groups) => {
      const hour = Number(groups.hour);
      const isEvening = /^(?:ton|eve)/.test(groups.part ?? '');
      const isInPart = hour > (isEvening ? 4 : 0);
      const isClear = groups.unnumbered !== undefined && (groups.minute !== undefined || isInPart);
      return isClear ? readClock(groups) : null;
    },
  ),
  rule(
    String.raw`${AT}(?:a )?(?<fraction>half|quarter (?:past|to|till?))(?: past)? (?:(?<hour>\d\d?)|(?<=past |to |at half |^half |^(?:meet|lunch|coffee|drinks|dinner|breakfast)(?!\p{L}).*half |half (?=\p{L}+(?: *$| (?:today|tonight|tomorrow|on)\b| \p{L}+day\b| ${OTHER_DAY})))${HOUR_WORD})(?:${AM_PM})?(?! (?:${MONTH_NAME})(?!\p{L}))`,
    (groups) => {
      const clock = readClock(groups);
      return (
        clock && {
          ...clock,
          minutes: FRACTIONS[groups.fraction?.replace(/ +/, ' ').replace(/till?$/, 'to') ?? ''] ?? 0,
        }
      );
    },
  ),
  // As in "at 10 to 5", "ten to five" and "20 past 8". Without "at", "10 to 12" and "10 to 4" are ranges.
  rule(
    `(?<!(?<!\\p{L})(?:reduce|increase|taper|dose|prednis(?:ol)?one)(?!\\p{L}).*)(?:(?<at>at )?(?<to>5|10|20|25|five|ten|twenty) (?:to|(?<=(?<!\\p{L})at \\S+ )till?)|(?:at )?(?<past>5|10|20|25|five|ten|twenty) past) (?:(?<hour>\\d\\d?)|${HOUR_WORD})(?:${AM_PM})?${QUANTITY}${SHORT}`,
    (groups) => {
      const words = groups.to ?? groups.past ?? '';
      const minutes = { five: 5, ten: 10, twenty: 20 }[words] ?? Number(words);
      const canBeRange = !groups.at && /^\d/.test(groups.to ?? '');
      const hour = Number(groups.hour);
      if (canBeRange && (minutes <= hour || (minutes === 10 && hour < 7 && groups.short === undefined)))
        return null;
      const clock = readClock(groups);
      const needsDay = (canBeRange && groups.short === undefined) || clock?.needsDay === true;
      return clock && { ...clock, minutes: groups.to ? -minutes : minutes, needsDay };
    },
  ),
  rule('lunchtime(?<last>(?= *$)|)', ({ last }) => ({
    hours: [12],
    minutes: 0,
    needsDay: last === undefined,
  })),
  // As in "Quotes by tomorrow lunch".
  rule('(?<=by \\p{L}+ )lunch(?= *$)', () => ({
    hours: [12],
    minutes: 0,
    needsDay: true,
    followsDay: true,
  })),
  rule(`(?:by|before|at) lunch(?= *$| ${OTHER_DAY})`, () => ({ hours: [12], minutes: 0 })),
  rule(`(?:${AT}(?:12(?::00)? )?(?:noon(?:ish)?|midday)|at lunchtime)`, () => ({ hours: [12], minutes: 0 })),
  // As in "Ring nan Sunday teatime" and "Pills at bedtime".
  rule(
    '(?<at>(?:at|by|before) )?(?<what>tea|dinner|supper|bed)[- ]?time(?! stor(?:y|ies))',
    ({ at, what }) => ({
      hours: [{ tea: 17, bed: 21 }[what ?? ''] ?? 18],
      minutes: 0,
      needsDay: at === undefined,
      followsDay: at === undefined,
    }),
  ),
  // As in "Rental noon-3 Sat".
  rule(String.raw`(?:from )?(?:noon|midday)${UNTIL}(?::[0-5]\d)?(?: ?pm)?`, () => ({
    hours: [12],
    minutes: 0,
    isInterval: true,
  })),
  // As in "Workshop 10 to noon Thursday" and "Shift Friday 4-close".
  rule(
    `(?:from )?${DIGITS}(?:${AM_PM}|(?<short>[ap])(?= ?[-–]))?${TO}(?:(?:12 )?noon|midday|(?<late>midnight|late)|(?<end>close|closing|finish|whenever))`,
    (groups) => {
      const clock = readClock({ ...groups, half: groups.half ?? groups.short });
      const isPossible = (hour: number) =>
        groups.end !== undefined || hour < 12 === (groups.late === undefined);
      const hours = clock?.hours.filter(isPossible) ?? [];
      return clock && hours.length > 0 ? { ...clock, hours, isInterval: true } : null;
    },
  ),
  rule(
    `(?:between|btwn?|b/w) ${DIGITS}(?:${AM_PM})? (?:and|&) (?:(?:12 )?(?:noon|midday)|(?<late>midnight))`,
    (groups) => {
      const clock = readClock({ ...groups, half: groups.half ?? (groups.late === undefined ? 'a' : 'p') });
      return clock && { ...clock, isInterval: true };
    },
  ),
  // As in "Interviews 3 and 4pm tomorrow".
  rule(String.raw`(?<hour>[1-9]|1[0-2])(?= (?:and|&|or) \d\d?(?:[:.]\d\d)? ?(?<half>[ap])m)`, (groups) => {
    const clock = readClock(groups);
    return clock && { ...clock, needsDay: true };
  }),
  // As in "Dinner 7 for 7.30 Friday".
  rule(
    String.raw`${UNNUMBERED}${AT}(?<hour>[4-9]|12|1(?= for 1[:.]))(?:[.:](?<minute>[0-5]\d))?(?<half> ?pm)? for (?<next>12|10|[14-9])(?:[.:][0-5]\d)?(?: ?pm)?${QUANTITY}`,
    ({ unnumbered, hour, minute, half, next, quantity }) =>
      unnumbered === undefined ||
      quantity !== undefined ||
      ![0, 1].includes((Number(next) % 12) - (Number(hour) % 12))
        ? null
        : {
            hours: [(Number(hour) % 12) + 12],
            minutes: Number(minute ?? 0),
            needsDay: (half ?? minute) === undefined,
          },
  ),
  // As in "Midnight deadline for the essay Friday".
  rule('midnight(?= (?:deadline|deploy|launch|release|mass))', () => ({
    hours: [24],
    minutes: 0,
    isEndOfDay: true,
  })),
  // Without another word before it, "midnight" can describe what follows, as in "Buy a midnight snack".
  rule(`(?<at>${AT})midnight(?: tonight)?(?:(?= ${MONTH} \\d)|${QUANTITY})`, ({ at, quantity }) => {
    if (!at && quantity !== undefined) return null;
    // "By midnight" is the end of today, but "at midnight" begins the next day.
    return /^(?:by|before|until|till) /.test(at ?? '')
      ? { hours: [23], minutes: 59 }
      : { hours: [24], minutes: 0, isEndOfDay: true };
  }),
  rule(
    String.raw`(?:between|btwn?|b/w) (?<hour>\d\d?)(?:[.:](?<minute>[0-5]\d))? (?:and|&|n) (?<endHour>\d\d?)(?:[.:][0-5]\d)?(?:(?<event>(?:${AFTER_EVENT_OR_CALL}|(?<=(?<!\p{L})(?:parcel|package|deliver\p{L}*|courier|man|guy|dpd|ups|dhl)(?!\p{L}).*))(?= *$)|(?<=^(?:between|btwn?|b/w) .*)(?= .* ${OUTER_DAY} *$)|(?<=^${OUTER_DAY} .*)(?= *$))|)`,
    (groups) => {
      const clock = readInterval(groups);
      return clock && { ...clock, needsDay: groups.event === undefined };
    },
  ),
  // As in "Sofa delivery pm Thursday".
  rule(`(?<half>[ap])\\.?m\\.?(?= ${OTHER_DAY})`, ({ half }) => ({ ...getHalfDay(half), needsDay: true })),
  // As in "Friday am" and "Mon am standup". After a German day, it is another word, as in "Freitag am Bahnhof".
  rule(
    String.raw`(?<half>p(?:m|\.m\.)|a(?:m|\.m\.)(?:(?<=${OTHER_DAY} a\.?m\.?)|(?! (?!(?:at|for|from|with)\b)[\p{L}\p{N}])))`,
    ({ half }) => ({ ...getHalfDay(half), needsDay: true, followsDay: true }),
  ),
  // As in "tomorrow 0730", "Inspector 815 Monday" and "Saturday 1400-2200". Without such a sign, the number can also be an
  // amount, as in "Order 500 Friday", part of a phone number, or a flight, as in "DL 1420 Friday 7:10am". Shorter ones are
  // rejected first, because looking back is slow.
  rule(
    String.raw`(?=\D|\d{3})(?<!(?<!\d)0?\d{3} )${UNNUMBERED}(?<lead>(?:at|by|from|until) |@ ?)?(?<hour>0?\d|1\d|2[0-3])(?<minute>[0-5][05]|(?<=(?<!\p{L})(?:train|bus|flight|ferry|coach)(?!\p{L}).*\d\d)[0-5]\d)(?<end>(?<=\d{4})(?: ?[-–] ?| to )\d{3}[05])?(?<unit> ?h(?:ou)?rs)?(?!.* \d\d?(?::[0-5]\d|(?:[.:]\d\d)? ?[ap]m?(?!\p{L})))(?:(?<early>(?<=0\d{3})(?<=${EVENT_WORD}(?: call)? \d+))|)(?! ?[-–]?\d)${NOT_AN_AMOUNT}${QUANTITY}${NOT_COUNTED}${PRICED}${ORDERED}(?:(?<event>${AFTER_EVENT_OR_CALL})|)${FIRST_OF_EVENT}`,
    (groups) => {
      // As in "Clinic 1400 Monday".
      const isHourOfEvent = groups.event !== undefined && groups.hour?.length === 2;
      const isSure =
        groups.lead ??
        groups.end ??
        groups.unit ??
        (groups.first !== undefined || isHourOfEvent || groups.hour?.startsWith('0'));
      // As in "Friday 500 for Kim". People leave out the zeros of an hour such as 5:00.
      const isRound = groups.hour?.length === 1 && groups.minute === '00';
      const isQuarter = ['15', '30', '45'].includes(groups.minute ?? '');
      // As in "Saturday 1030 dentist", but not in "Saturday 1030 calories".
      const isCount = groups.quantity !== undefined && !(isQuarter && groups.notCounted !== undefined);
      const isAmount = isRound || isCount || (groups.priced ?? groups.ordered) !== undefined;
      if (groups.unnumbered === undefined || (!isSure && isAmount)) return null;
      const clock = readClock(groups);
      // As in "Handover at 0700" and "Meeting at 1400".
      const isAfternoon = Number(groups.hour) > 12 && (isQuarter || groups.minute === '00') && !isAmount;
      const isAtHour =
        groups.lead?.startsWith('at') && (isHourOfEvent || isAfternoon || groups.hour?.startsWith('0'));
      return (
        clock && {
          ...clock,
          // As in "Taxi 0530", unlike in "Delivery at 1645 Pine" and "Gym locker 0415".
          needsDay:
            !(isAtHour && groups.quantity === undefined) && (groups.first ?? groups.early) === undefined,
          followsDay: !isSure && !isQuarter,
        }
      );
    },
  ),
  // As in "tomorrow 18h" and "at 9h30". Smaller numbers are more likely a duration.
  rule(String.raw`(?<at>(?:at|by|from|until|@) )?(?<hour>\d\d?)h(?<minute>[0-5]\d)?`, (groups) => {
    const hour = Number(groups.hour);
    if (hour > 23 || (!groups.at && hour < (groups.minute ? 7 : 13))) return null;
    return { hours: [hour], minutes: Number(groups.minute ?? 0), needsDay: !groups.at };
  }),
  // As in "Friday EOD" and "Reply by EOD", but not in "EOD report" and "Corn on the cob". Later in the evening, today hasn't ended.
  rule(
    '(?:(?<by>(?:due )?(?:by |before )|due )|at |(?<last>(?=eod *$))|)(?:eod|eob|eop|cob|(?<=(?:by|before) )(?:cop|close)|close of business|(?:end|close) of play|(?:the )?end of (?:today|(?:the )?(?:(?:business|working) )?day))',
    ({ by, last }) => ({ hours: [17, 20, 23], minutes: 0, needsDay: (by ?? last) === undefined }),
  ),
  rule(
    `(?:first|1st) thing(?: in the morning)?(?:(?<alone>(?= *$| (?:${JOB})(?!\\p{L})))|)`,
    ({ alone }) => ({
      hours: [9],
      minutes: 0,
      isPartOfDay: true,
      needsDay: alone === undefined,
    }),
  ),
  // As in "Call Ann in the am".
  rule(String.raw`in the (?<half>[ap])\.?m\.?`, ({ half }) => getHalfDay(half)),
  rule(`(?:(?:by|before|for) (?=${TONIGHT}|this ))?${LEAD_AND_PART}`, (groups) => {
    const clock = readClock({ ...groups, hour: `${PARTS_OF_DAY[groups.part ?? '']}` });
    return clock && { ...clock, isInterval: true, isPartOfDay: true, ...onlyAfterDay(groups) };
  }),
  rule(
    String.raw`${LEAD_AND_PART},? (?:(?<at>at |@ ?)|${AT})${DIGITS}(?:-?ish)?(?:${AM_PM})?(?:${UNTIL}(?:[:.][0-5]\d)?(?:[ap]m)?)?(?! ${MONTH})${QUANTITY}${BEFORE_TASK}${NOT_COUNTED}${EVENT_HOUR}`,
    ({ quantity, task, notCounted, hasEvent, ...groups }) => {
      const isFollowed = notCounted !== undefined && hasEvent !== undefined;
      const isHour = isFollowed || (groups.at ?? groups.half ?? task) !== undefined || quantity === undefined;
      const clock = isHour ? readClock(groups) : null;
      return clock && { ...clock, ...onlyAfterDay(groups) };
    },
  ),
  rule(String.raw`(?:(?:from|at) )?${DIGITS}(?:${AM_PM})?${UNTIL}(?:[:.][0-5]\d)?${END_AM_PM}`, readInterval),
  // As in "Friday 2-10p", but not in "Read 2-10p".
  rule(String.raw`(?:(?:from|at) )?${DIGITS}${UNTIL}(?::[0-5]\d)?(?<endHalf>[ap])${LISTED}`, (groups) =>
    groups.listed === undefined ? readInterval(groups) : null,
  ),
  rule(String.raw`(?:(?:from|at) )?${DIGITS}${UNTIL}:[0-5]\d`, readInterval),
  // As in "Call Ann 1:30-2".
  rule(String.raw`(?:from )?(?<hour>\d\d?):(?<minute>[0-5]\d)${UNTIL}${QUANTITY}`, (groups) =>
    groups.quantity === undefined ? readInterval(groups) : null,
  ),
  // As in "Swimming 6-6.30 tonight".
  rule(
    String.raw`${UNNUMBERED}(?:from )?(?<hour>\d\d?)(?:[.:](?<minute>[0-5]\d))?${UNTIL}(?:[.:][0-5]\d)?${EVENT}${LISTED},? (?:(?<lead>this)|(?=${TONIGHT})) ?${PART}`,
    (groups) => {
      const isSpan = isOfEvent(groups) || (groups.unnumbered !== undefined && groups.listed === undefined);
      const clock = isSpan ? readClock(groups) : null;
      return clock && { ...clock, isInterval: true };
    },
  ),
  rule(`(?:(?:from|at) )?${DIGITS}${AM_PM}${UNTIL}(?:[:.][0-5]\\d)?`, readInterval),
  rule(
    String.raw`(?:between|btwn?|b/w) ${DIGITS}(?:${AM_PM})? (?:and|&|n) (?<endHour>\d\d?)(?:(?::[0-5]\d)?${END_AM_PM}|:[0-5]\d)`,
    readInterval,
  ),
  // As in "tomorrow 8", "Friday by 5", "by 5 on Friday" and "Friday 11ish". The German "Mittwoch 2. Stunde" has a numbered lesson.
  // Other numbers, such as "1/2", "8-10" and "2nd", are rejected first, because looking back is slow.
  rule(
    String.raw`(?!\d\d?(?:[/:.,-]\d|(?!ish)\p{L})|\d{3})${UNNUMBERED}(?:(?<lead>${MOVED_TO}|by|before|b4|after|around|until|till|til|starting|starts?|from(?! \d+ to )) |about )?(?<!(?:week|wk) )(?<hour>\d\d?)(?!\.(?:/| \p{L})| \d\d?(?:[:.]\d\d| ?[ap]m)| (?:h(?:ou)?rs?|min(?:ute)?s?)(?!\p{L}))(?:${NOT_BEFORE_MONTH}|(?= \p{L}+ \d\d?(?![\d–-])))(?<ish>(?:-| )?ish)?${QUANTITY}${NOT_COUNTED}${EVENT_HOUR}${LAST_HOUR}${SHARP}${ZONED}${NOT_END_OF_NIGHT}${LAST_OF_DAY}${BEFORE_LAST_DAY}${BEFORE_TASK}`,
    (groups) => {
      const hour = Number(groups.hour);
      const isUnclear = !groups.lead || groups.notCounted === undefined;
      // As in "Dinner Saturday 7 Mario's", but not in "Dinner Saturday 7 guests".
      const isFollowed = groups.hasEvent !== undefined && groups.notCounted !== undefined;
      const isCount =
        groups.quantity !== undefined && !groups.ish && isUnclear && groups.task === undefined && !isFollowed;
      const found = !isCount && hour > 0 && hour <= 12 ? readClock(groups) : null;
      // As in "Open Thursday till 8".
      const isLate = /^(?:un)?til/.test(groups.lead ?? '') && hour >= 7 && hour < 12;
      const clock = found && { ...found, ...(isLate && { hours: [hour + 12] }) };
      const isClear = (groups.sharp ?? groups.zoned) !== undefined;
      const isHour = isClear || (groups.hasEvent !== undefined && groups.unnumbered !== undefined);
      const isLast = /^(?!un|til)./.test(groups.lead ?? '') && groups.last !== undefined;
      const isApart = isHour && (groups.lastOfDay ?? groups.beforeLastDay) !== undefined;
      const isIsh = groups.ish !== undefined && groups.quantity === undefined;
      const needsDay = groups.zoned === undefined && !isLast && !isApart && !isIsh;
      return clock && { ...clock, needsDay, followsDay: !groups.lead && !groups.ish && !isHour };
    },
  ),
  // As in "Friday 18.30" and "Bus 8.10 Sat". In "Pay Tom tomorrow 2.50" and "Ticket 8.20 Friday", it is an amount.
  rule(
    String.raw`(?<!(?<!\p{L})(?:pay|give|owe|lend|refund|transfer) .*)${UNNUMBERED}(?:(?<by>(?:by|before|b4) )|(?:${MOVED_TO}|for|after|around|about|from|until|till) )?(?<hour>\d\d?)\.(?<minute>[0-5][05]|(?<=(?<!\d)00\.)[0-5]\d|(?<=23\.)59|(?<=(?<!\p{L})(?:train|bus|tram|ferry|coach|flight|plane|exam|(?:driving|theory) test|test cent(?:re|er)|golf|tee|appt|appointment|arriv(?:es?|ing)|station|mot|hospital|test|tide|moon ?rise|high water|low water|prayers?|sunset|sunrise|dentist|doctor|gp|physio|funeral|scan|x-?ray|jabs?|vaccine|vaccination|booster|smear|bloods)(?!\p{L}).*)[0-5]\d|[0-5]\d(?= (?:train|bus|flight|ferry|coach)(?!\p{L})))(?:-?ish)?${NOT_AN_AMOUNT}(?:(?<last>(?= *$)${NOT_A_DIFFERENCE})|)(?:(?<unpriced>(?<=${UNPRICED}.*))|)${QUANTITY}${PRICED}${AFTER_WEEKDAY}${BEFORE_WEEKDAY}${TIMED}`,
    (groups) => {
      const isPriced = groups.priced !== undefined || groups.unnumbered === undefined;
      const isQuarter = Number(groups.minute) % 15 === 0;
      const clock = groups.quantity === undefined || isQuarter || !isPriced ? readClock(groups) : null;
      // "4.50 gift Friday" is a price.
      const isPrice = groups.minute === '50' && groups.unpriced === undefined;
      const isFirst = groups.beforeWeekday !== undefined && !isPrice;
      const isTimed = groups.timed !== undefined && !isPrice;
      const isClear =
        (Number(groups.hour) > 12 || !isPriced) && (isFirst || isTimed || groups.quantity === undefined);
      // As in "Bank by 4.30".
      const isDeadline = isQuarter && groups.by !== undefined && groups.last !== undefined;
      const needsDay =
        !isDeadline && (isPriced || !(isFirst || isTimed || groups.afterWeekday !== undefined));
      return clock && { ...clock, needsDay, followsDay: !isClear && !isDeadline };
    },
  ),
  rule(
    String.raw`${UNNUMBERED}(?:${MOVED_TO} |(?<from>from|at|between|btwn?|b/w) )?(?<hour>\d\d?)(?:[.:](?<minute>[0-5][05]|[0-5]\d(?= ?[-–] ?\d\d?\.\d\d)))?${UNTIL}(?:\.(?<endMinute>[0-5][05]|(?<=\.\d\d ?[-–] ?\d\d?\.)[0-5]\d))?(?: shift|-?ish)?${QUANTITY}${NOT_COUNTED}${EVENT}${LISTED}${AFTER_WEEKDAY}${BEFORE_WEEKDAY}(?:(?<atEnd>(?= *$))|)`,
    (groups) => {
      const [hour, endHour] = [Number(groups.hour), Number(groups.endHour)];
      // "3-2" is a score.
      const endsLater = hour < endHour || (hour === endHour && groups.endMinute !== undefined);
      // As in "Friday 8-4" and "Friday 12-8".
      const endsAfterNoon = hour > 5 && hour <= 12 && endHour < (hour > 8 ? 12 : 7);
      // A shift from 6 to 2 is an early one, but a party isn't.
      const earlyShift = hour === 6 && endHour < hour && { hours: [hour, hour + 12], isFirstLikely: true };
      const isScore = endHour > 6 && endHour <= hour && groups.listed !== undefined;
      const isRange = endHour <= 24 && !isScore && (endsLater || endsAfterNoon);
      const isApart = (groups.afterWeekday ?? groups.beforeWeekday) !== undefined;
      const hasMinutes = (groups.minute ?? groups.endMinute) !== undefined;
      // Unlike in "Friday 3-5 parcels".
      const isCount =
        groups.quantity !== undefined && groups.notCounted === undefined && !isApart && !hasMinutes;
      const clock = isRange && !isCount ? readInterval(groups) : null;
      const isSpan = isOfEvent(groups) || (groups.unnumbered !== undefined && groups.listed === undefined);
      // As in "Rehearsal from 4 to 6" and "Staff meeting 3.45-4.45".
      const isTimed = groups.from !== undefined || (groups.minute && groups.endMinute);
      // As in "Nap 12.30 to 2" and "Team meeting 2-3".
      const isQuarter = (minute?: string) => Number(minute) % 15 === 0;
      const isLast =
        groups.atEnd !== undefined &&
        groups.listed === undefined &&
        (isQuarter(groups.minute) || isQuarter(groups.endMinute) || (isOfEvent(groups) && endHour <= 12));
      const needsDay = !(isSpan && (isApart || isLast)) && !(isOfEvent(groups) && isTimed);
      return clock && { ...clock, ...earlyShift, needsDay, followsDay: !groups.from && !isSpan };
    },
  ),
];
