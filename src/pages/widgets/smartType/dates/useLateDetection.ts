import { parseWitQuery } from './parseWitQuery';
import { removeQuerySlice } from './querySlice';
import { useWitOptions } from './useWitOptions';
import { type DateDetection, getWitQuery } from './witQuery';

const MAX_DELAY_MS = 200;

/** A task or card that has just been added. */
export interface AddedText {
  readonly id: string;
  /** The full text as it was typed, including any date. */
  readonly text: string;
  readonly ignoredQuery: string | null;
  /** Leaves the words of the date in the title. */
  readonly keepsWords?: boolean;
}

/**
 * Detects the date of a text that was submitted before detection had finished, so that the result doesn't
 * depend on typing speed. `title` is the text without the date. The response may arrive after the bar has closed.
 */
export function useLateDetection(): (
  added: AddedText,
) => Promise<{ found: DateDetection; title: string } | null> {
  const options = useWitOptions();
  return async ({ text, ignoredQuery, keepsWords }) => {
    const query = getWitQuery(text);
    if (!options || !query) return null;
    // Starting the language worker and the request would delay the frame that shows the new item.
    await new Promise((resolve) => requestIdleCallback(resolve, { timeout: MAX_DELAY_MS }));
    const found = await parseWitQuery({ ...options, query });
    if (!found || found.querySlice === ignoredQuery) return null;
    const title = keepsWords ? text : removeQuerySlice(text, found);
    return title ? { found, title } : null;
  };
}
