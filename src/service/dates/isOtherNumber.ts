import { hasExactTime } from './clockPhrases';
import type { PhraseInText } from './wordsAround';

/** As in "Marathon in 3:30", "Plank 1:30" and "Row 2k 7:40", which is how long something takes. */
const DURATION_BEFORE =
  /(?<!\p{L})(?:in|under|unter|onder|en|em|sous|sotto|sub|pb|music|mix|song|track|plank|hold|log(?:ged)?|bill(?:ed)?|recorded) +$|\d ?(?:k|km|m|mi|miles) +$/iu;
const DURATION_AFTER =
  / (?:pace|length|max|long|(?:music )?(?:mix|edit)|splits?|miles?|(?:in the )?\d+k|(?:half[- ])?marathon)(?!\p{L})/iuy;
/** As in "Fix the vocals at 2:15", "Gate code 12:30", "CPU spike at 3am" and "Store at 4". */
const POSITION_BEFORE =
  /(?<!\p{L})(?:vocals?|chorus|intro|outro|solo|click|feedback|footage|subtitles|code|pin|password|price|timer|stopwatch|bid|errors?|spikes?|outage|logs|crash(?:ed)?|failed|(?:^store|incubate|centrifuge|spin)(?: (?:samples?|cells|tubes?|plates?))?) +$/iu;
/** As in "Sell 50 at 9.30" and "Buy ABC at 12", but not in "Buy milk at 6". */
const TRADE_BEFORE = /^(?:[Bb]uy|[Ss]ell|[Ss]hort)(?: \d+)?(?: \p{Lu}{2,5})? $|[Ss]top loss $/u;
/** As in "Export the video 9:16". */
const FORMAT =
  /(?<!\p{L})(?:aspect|crops?|export|render|reels?|resize|tik ?tok|video|screen|format)(?!\p{L})/iu;
const FORMAT_RATIO = /(?:9:16|16:10)(?!\d)/y;
/** As in "Read the report (1/2)" and "Read the report 1/2: summary". */
const PART = /(?:\((\d\d?)\/(\d\d?)\)|\S (\d\d?)\/(\d\d?):)$/;
const PLAIN_TIME = /(?:at |@ ?)?\d\d?:\d\d/iy;
const BOOK =
  /(?<!\p{L})(?:gen(?:esis)?|exodus|leviticus|deut(?:eronomy)?|psalms?|ps|prov(?:erbs)?|ecclesiastes|isaiah|jeremiah|ezekiel|acts|rom(?:ans)?|cor(?:inthians)?|gal(?:atians)?|eph(?:esians)?|philippians|col(?:ossians)?|thess(?:alonians)?|heb(?:rews)?|rev(?:elation)?|surah?|qur['’]?an|koran) +$/iu;
/** Books that are also people's names. Appointments are rarely at a minute such as in "Luke 4:16". */
const GOSPEL =
  /(?<!\p{L})(?:matt(?:hew|haus)?|mark(?:us)?|luke|lu[kc]as|john|johannes|juan|jean|james|peter|phil|tim(?:othy)?|daniel|joshua|ruth|job|micah) +$/iu;
const CHAPTER_BEFORE = new RegExp(
  `(?:${BOOK.source.slice(0, -1)}|${GOSPEL.source.slice(0, -1)})\\d+ +(?:v+ ?)?$`,
  'iu',
);
const VERSE = /\d\d?:\d[1-46-9]/y;
const SCRIPTURE =
  /(?<!\p{L})(?:read|study|sermon|preach|memori[sz]e|verses?|bible|scripture|gospel)(?!\p{L})/iu;
/** Whether the text says which of several parts it is about. */
function isPart(text: string, end: number): boolean {
  const numbers = PART.exec(text.slice(0, end + 1))?.filter(Boolean) ?? [];
  return Number(numbers[1]) <= Number(numbers[2]);
}

/** As in "Bank card exp 02/29". */
const EXPIRY_BEFORE = /(?<!\p{L})(?:exp(?:iry|ir(?:es|ing))?|valid (?:to|until)):? $/iu;
const MONTH_AND_YEAR = /(?:0\d|1[0-2])\/[23]\d(?![\d/])/y;

/** As in "Refund £12 sort code 09-01-28 acct 31926819". */
const SORT_CODE_BEFORE = /(?<!\p{L})(?:sort(?:ing)? ?code|s\/c):? $/iu;
const SORT_CODE = /\d\d([- ])\d\d\1\d\d(?!\d)/y;
const ACCOUNT_AFTER = /,? (?:(?:acct?|account|a\/c)(?: ?(?:no|number))?\.?:? ?)?\d{8}(?!\d)/iy;

/** Whether a date or time is a number of another kind, such as a duration or a verse. */
export function isOtherNumber(phrase: PhraseInText): boolean {
  const { text, before, day, clock, end, startsWith, isFollowedBy } = phrase;
  if (day?.kind === 'date' && isPart(text, end)) return true;
  if (startsWith(SORT_CODE) && (SORT_CODE_BEFORE.test(before) || isFollowedBy(ACCOUNT_AFTER))) return true;
  if (day && startsWith(MONTH_AND_YEAR) && EXPIRY_BEFORE.test(before)) return true;
  if (!day && hasExactTime(clock) && (POSITION_BEFORE.test(before) || TRADE_BEFORE.test(before))) return true;
  // As in "Luke 4 1-13".
  if (clock?.isInterval && CHAPTER_BEFORE.test(before)) return true;
  if (!startsWith(PLAIN_TIME)) return false;
  if (BOOK.test(before) || (GOSPEL.test(before) && (startsWith(VERSE) || SCRIPTURE.test(before))))
    return true;
  if (startsWith(FORMAT_RATIO) && FORMAT.test(text)) return true;
  if (day) return false;
  return DURATION_BEFORE.test(before) || isFollowedBy(DURATION_AFTER);
}
