/** In UTF-16 units. */
export const MAX_QUERY_LENGTH = 280;

/** A date or time found in a text. Indexes count UTF-16 units. */
export interface DateDetection {
  /** The words that name it. */
  readonly querySlice: string;
  readonly startIndex: number;
  readonly endIndex: number;
  /** It lay ahead when it was found. */
  readonly timestamp: number;
  /** How exact the words are: "minute", "hour", "day" and so on. A stretch of time has none. */
  readonly grain: string | undefined;
}

export interface DateDetectionResult extends DateDetection {
  /** What was sent of the text. */
  readonly query: string;
}

/** What is sent of a text: its beginning, in whole characters and without white space around it. */
export function getWitQuery(text: string): string {
  if (text.length <= MAX_QUERY_LENGTH) return text.trim();
  const firstCut = new Intl.Segmenter().segment(text).containing(MAX_QUERY_LENGTH);
  return text.slice(0, firstCut?.index).trim();
}

/** The result as it stands in the text, as long as nothing has changed up to the end of its words. */
export function getResult(text: string, result: DateDetectionResult | null): DateDetection | null {
  const trimmed = text.trimStart();
  if (!result || !trimmed.startsWith(result.query.slice(0, result.endIndex))) return null;
  const indent = text.length - trimmed.length;
  const { querySlice, startIndex, endIndex, timestamp, grain } = result;
  return { querySlice, startIndex: startIndex + indent, endIndex: endIndex + indent, timestamp, grain };
}
