import { startOfDay } from 'date-fns';
import { isAbortError } from '../../../../base/isAbortError';
import { getMorning } from '../../../data/reminders/OneTimeReminderPickerTimes';
import { type GetColumnDay, moveToColumnDay } from './columnDay';
import { fetchQuery, type WitDateTimeItem } from './fetchQuery';
import { LanguageGuesser } from './LanguageGuesser';
import { type DateDetectionResult, isTimeGrain } from './witQuery';

/** All fields of the page share one worker. */
const languageGuesser = new LanguageGuesser();

export interface WitOptions {
  /** The application's language. It is used when the language of the text can't be detected. */
  readonly defaultLanguage: string;
  readonly region: string;
  /** Whether the user's clock has 24 hours, so that "6:05" is in the morning. */
  readonly has24Hours?: boolean | undefined;
  readonly getColumnDay?: GetColumnDay | undefined;
}

interface DateTimeSource {
  query: string;
  item: WitDateTimeItem;
  now: number;
  has24Hours: boolean;
}

/** Returns null unless the item is a time in the future. */
function parseDateTimeResult({ query, item, now, has24Hours }: DateTimeSource): DateDetectionResult | null {
  const { type, start, end, values } = item;
  const value = (has24Hours && item.valueOn24HourClock) || item.value;
  const timestamp = Date.parse({ value, interval: item.from?.value }[type] ?? '');
  if (!(timestamp > now)) return null;
  const grain = { value: item.grain, interval: item.from?.grain }[type];
  const isWholeDay = !isTimeGrain(grain) && timestamp === startOfDay(timestamp).getTime();
  return {
    query,
    querySlice: query.slice(start, end),
    startIndex: start,
    endIndex: end,
    timestamp: isWholeDay ? getMorning(timestamp) : timestamp,
    grain: values?.[0]?.type === 'value' ? values[0].grain : isWholeDay ? grain : undefined,
    isDayRange: isWholeDay && type === 'interval',
  };
}

/**
 * Resolves with the first future time in the text, or with null if there is none or the request was aborted.
 */
export async function parseWitQuery({
  query,
  defaultLanguage,
  region,
  has24Hours = false,
  getColumnDay,
  signal,
}: WitOptions & { query: string; signal?: AbortSignal }): Promise<DateDetectionResult | null> {
  try {
    const language = (await languageGuesser.guess(query, defaultLanguage)) || defaultLanguage;
    const { entities } = await fetchQuery({
      language,
      query,
      region,
      signal,
    });
    const now = Date.now();
    const items = entities?.['wit$datetime:datetime'] ?? [];
    const found = items
      .map((item) => parseDateTimeResult({ query, item, now, has24Hours }))
      .find((result) => result !== null);
    return found ? moveToColumnDay(found, getColumnDay?.(), now) : null;
  } catch (error) {
    if (isAbortError(error)) return null;
    throw error;
  }
}
