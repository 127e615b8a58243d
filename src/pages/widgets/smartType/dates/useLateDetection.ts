import { Semaphore } from 'es-toolkit';
import { useState } from 'react';
import { truncateText } from '../../../../base/truncateText';
import { TASK_TITLE_MAX_LENGTH } from '../../../../model/config/limits';
import { parseWitQuery } from './parseWitQuery';
import { findQuerySlice, removeQuerySlice } from './querySlice';
import { useWitOptions } from './useWitOptions';
import { type DateDetection, getWitQuery } from './witQuery';

const MAX_DELAY_MS = 200;
/** The service may not respond yet when the user types the first item right after a start. */
const RETRY_DELAY_MS = 3000;
/** A long pasted list must not send hundreds of requests to the date service at once. */
const MAX_REQUESTS = 4;

/** If a text is longer, the note has all of it. */
const shorten = (title: string) => truncateText(title, TASK_TITLE_MAX_LENGTH);

/** A task or card that has just been added. */
export interface AddedText {
  readonly id: string;
  /** The full text as it was typed, including any date. */
  readonly text: string;
  readonly ignoredQuery: string | null;
  /** The date that was detected in an earlier version of the text. Its words are missing in the title. */
  readonly earlier?: DateDetection | null;
  /** Leaves the words of the date in the title. */
  readonly keepsWords?: boolean;
  /** The day of a time without a day. By default, it is that of the column around the component. */
  readonly columnDay?: number | null | undefined;
}

/**
 * Detects the date of a text that was submitted before detection had finished, so that the result doesn't
 * depend on typing speed. `title` is the text without the date. The response may arrive after the bar has closed.
 *
 * `found` is null if the words of the earlier date turn out to be none, as with "at 6pm" in "at 6pm every Monday".
 * The title then has them again.
 */
export function useLateDetection(): (
  added: AddedText,
) => Promise<{ found: DateDetection | null; title: string } | null> {
  const options = useWitOptions();
  const [requests] = useState(() => new Semaphore(MAX_REQUESTS));
  return async ({ text, ignoredQuery, earlier, keepsWords, columnDay }) => {
    const query = getWitQuery(text);
    if (!options || !query) return null;
    // Starting the language worker and the request would delay the frame that shows the new item.
    await new Promise((resolve) => requestIdleCallback(resolve, { timeout: MAX_DELAY_MS }));
    const getColumnDay = columnDay ? () => columnDay : options.getColumnDay;
    const detect = async () => {
      await requests.acquire();
      return parseWitQuery({ ...options, query, getColumnDay }).finally(() => requests.release());
    };
    const found = await detect().catch(async () => {
      await new Promise((resolve) => setTimeout(resolve, RETRY_DELAY_MS));
      return detect();
    });
    if (!found && earlier && findQuerySlice(text, earlier) !== null)
      return { found, title: shorten(text.trim()) };
    if (!found || found.querySlice === ignoredQuery) return null;
    const title = keepsWords ? text : removeQuerySlice(text, found);
    return title ? { found, title: shorten(title) } : null;
  };
}
