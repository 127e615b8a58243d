import { truncateText } from '../../../../base/truncateText';

/** In UTF-16 units. */
export const MAX_QUERY_LENGTH = 280;

/** A date or time found in a text. Indexes count UTF-16 units. */
export interface DateDetection {
  /** The words that express the date. */
  readonly querySlice: string;
  readonly startIndex: number;
  readonly endIndex: number;
  /** Was in the future at the time of detection. */
  readonly timestamp: number;
  /** The precision of the date: "minute", "hour", "day" and so on. Undefined for a range of hours. */
  readonly grain: string | undefined;
  /** Whether the words name several days, of which the reminder keeps only the first. */
  readonly isDayRange?: boolean | undefined;
}

export interface DateDetectionResult extends DateDetection {
  /** The part of the text that was sent to the service. */
  readonly query: string;
}

/** Returns the part of a text that is sent to the service: its start, in whole characters and trimmed. */
export function getWitQuery(text: string): string {
  return truncateText(text, MAX_QUERY_LENGTH).trim();
}

/**
 * Maps a result onto the current text. Returns null if the text has changed anywhere up to the end of the
 * detected words.
 */
export function getResult(text: string, result: DateDetectionResult | null): DateDetection | null {
  const trimmed = text.trimStart();
  if (!result || !trimmed.startsWith(result.query.slice(0, result.endIndex))) return null;
  const indent = text.length - trimmed.length;
  const { query, startIndex, endIndex, ...found } = result;
  return { ...found, startIndex: startIndex + indent, endIndex: endIndex + indent };
}

export function isTimeGrain(grain: string | undefined): boolean {
  return grain === 'hour' || grain === 'minute' || grain === 'second';
}

/** Whether the words name a time of day, as opposed to only a day or a longer period. */
export function hasTime({ grain }: Pick<DateDetection, 'grain'>): boolean {
  return grain === undefined || isTimeGrain(grain);
}
