/**
 * The words with which a language expresses dates. Every text is the source of a regular expression, and the
 * items of a list are separated by ", ". Accents and capitals don't matter.
 */
export interface Vocabulary {
  /** Words before a day that would be left over without it, each with the space that follows it. */
  readonly on: string;
  /** Yesterday, today, tomorrow, the day after tomorrow, and the day after that if it has a common name. */
  readonly days: string;
  /** From Monday to Sunday. */
  readonly weekdays: string;
  /** Weekdays from Monday on that are also ordinary words. They count only after `on` or next to a time. */
  readonly ambiguousWeekdays?: string;
  /** Whether ambiguous weekdays are certain at the end of a title, as in "Lavar roupa segunda". */
  readonly hasWeekdaysLast?: boolean;
  /** Abbreviations from Monday to Sunday. They count only next to a time. */
  readonly shortWeekdays?: string;
  /** Stands before or after a weekday, week, month or year. */
  readonly next: string;
  readonly weekend: string;
  readonly months: string;
  /** Minute, hour, day, week, month and year, in all forms that follow a number. */
  readonly units: string;
  /** Two minutes, hours, days, weeks, months and years, where each is a single word. */
  readonly pairs?: string;
  /** "In 3 days" is "in #". "In @" is a unit without a number. */
  readonly spans: string;
  readonly halfHour: string;
  /** From one to twelve, as they occur before a unit or as an hour. */
  readonly numbers: string;
  /** Whether the month precedes the day. */
  readonly isMonthFirst?: boolean;
  /**
   * The day of the month without the month, where "#" is the number, as in "on day #". Only a time can follow, unless the
   * item says with "(?!" what can't.
   */
  readonly dayOfMonth?: string;
  /** Whether a plain number after a weekday is the day of the month, as in "Friday 20". */
  readonly hasPlainDays?: boolean;
  /** Whether "20-3" can be a date. */
  readonly hasDashes?: boolean;
  /** Follows the day where the month precedes it. */
  readonly dayMark?: string;
  /** Words before an hour, each with the space that follows it. */
  readonly at?: string;
  /** Like `at`, but these words also precede quantities. */
  readonly maybeAt?: string;
  /** Follows the hour, as in "18 Uhr". */
  readonly hour?: string;
  /** Whether "2 h" can also be a duration. */
  readonly isHourDuration?: boolean;
  readonly minuteUnit?: string;
  /** Whether people say "at 5" for 17:00 even if they add the word for the hour. */
  readonly isTwelveHour?: boolean;
  /** Morning, noon, afternoon, evening and night, as they follow a day or a time. */
  readonly parts: string;
  /**
   * Whether the part can also precede the day, as in the Vietnamese "sáng thứ hai". Elsewhere it is usually a noun there,
   * as in "Quiz night on Thursday".
   */
  readonly hasPartsFirst?: boolean;
  /** The same parts of the current day, as in "this morning". */
  readonly todayParts?: string;
  /** Minutes to add to the hour that follows, as in "half past 8". */
  readonly fractionsBefore?: Readonly<Record<string, number>>;
  /** Minutes to add to the hour that precedes. */
  readonly fractionsAfter?: Readonly<Record<string, number>>;
  /** The words around the start of a time range. */
  readonly from?: string;
  readonly to?: string;
  /** A time range in other words, as in "between # and ". The end follows. */
  readonly between?: string;
  /** Endings and words that follow a date and belong to it. */
  readonly after?: string;
  /** Whether words are written without spaces between them. */
  readonly isUnspaced?: boolean;
  readonly every: string;
  /** Words between `every` and the unit or weekday, as in "every other day". */
  readonly other?: string;
  /** What `every` can precede besides weekdays and units. */
  readonly everyUnits?: string;
  /** Complete phrases for a repetition, such as "on Mondays". */
  readonly repeated?: string;
}
