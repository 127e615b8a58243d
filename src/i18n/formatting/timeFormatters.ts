export interface ByClock<T> {
  CLOCK_12: T;
  CLOCK_24: T;
}

export interface ByDateOrder<T> {
  MM_DD_YY: T;
  DD_MM_YY: T;
}

/** The moment format strings of one language. */
export interface TimeFormatters {
  hour: ByClock<string>;
  time: ByClock<string>;
  timePicker: ByClock<string>;
  weekday: string;
  weekdayShort: string;
  month: string;
  monthShort: string;
  day: string;
  dayShort: string;
  date: ByDateOrder<string>;
  dateShort: ByDateOrder<string>;
  dateYearless: ByDateOrder<string>;
  dateTextField: ByDateOrder<string>;
  /** The formats to try, in order, when parsing a typed date. */
  dateTextFieldFormatters: ByDateOrder<readonly string[]>;
  monthYear: string;
  today: string;
  /** The language's customary first day of the week. The user's own setting always overrides it. */
  isoWeekStartDay: number;
}

/** The formats of English, shared by languages that write dates the same way. */
export const timeFormatters: TimeFormatters = {
  hour: { CLOCK_12: 'ha', CLOCK_24: 'H:mm' },
  time: { CLOCK_12: 'h:mmA', CLOCK_24: 'H:mm' },
  timePicker: { CLOCK_12: 'h:mm A', CLOCK_24: 'H:mm' },
  weekday: 'dddd',
  weekdayShort: 'ddd',
  month: 'MMMM',
  monthShort: 'MMM',
  day: 'Do',
  dayShort: 'D',
  date: { MM_DD_YY: 'MMM DD, YYYY', DD_MM_YY: 'D.M.YYYY' },
  dateShort: { MM_DD_YY: 'M.D.YY', DD_MM_YY: 'D.M.YY' },
  dateYearless: { MM_DD_YY: 'M.D', DD_MM_YY: 'D.M' },
  dateTextField: { MM_DD_YY: 'M.D.YYYY', DD_MM_YY: 'D.M.YYYY' },
  dateTextFieldFormatters: {
    MM_DD_YY: ['M.D.YYYY', 'MM.DD.YYYY', 'MMM DD.YYYY', 'YYYY-MM-DD'],
    DD_MM_YY: ['D.M.YYYY', 'DD.MM.YYYY', 'DD.MMM.YYYY', 'YYYY-MM-DD'],
  },
  monthYear: 'MMMM YYYY',
  today: 'dddd, MMMM D',
  isoWeekStartDay: 1,
};

/** The formats of languages that put a dot between the day and the year. */
export const dottedTimeFormatters: TimeFormatters = {
  ...timeFormatters,
  date: { ...timeFormatters.date, MM_DD_YY: 'MMM D.YYYY' },
};
