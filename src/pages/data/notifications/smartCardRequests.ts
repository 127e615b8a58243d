/*
 * Requests the smart cards for one user and returns them as a list. What the service needs to know
 * about the user travels in the query string, and no auth token is passed. A failed status and a
 * reply that is not a list both reject the promise.
 */
import { serviceUrls } from '../../../model/config/serviceUrls';
import { getAppVersion } from '../../../model/getAppVersion';
import { fetchUncached } from '../../kit/utils/fetchUncached';
import { createHttpError } from '../rest/createHttpError';

/** A piece of news or a tip in the notification centre. */
export interface SmartCardData {
  /**
   * `useSmartCards` compares this with the stored list of dismissed cards.
   */
  readonly card_id: string;
  readonly title: string;
  readonly subtitle: string;
  readonly action_text: string;
  readonly action_link: string;
  /** Empty if the card has no picture. The same applies to `avatar_image_url`. */
  readonly image_url: string;
  readonly avatar_image_url: string;
}

interface SmartCardsQuery {
  email: string;
  language: string;
  isWorkspace: boolean;
  isFamily: boolean;
  signal: AbortSignal;
}

export async function fetchSmartCards({
  email,
  language,
  isWorkspace,
  isFamily,
  signal,
}: SmartCardsQuery): Promise<readonly SmartCardData[]> {
  // The values must be strings, hence `String()` for the booleans. They are also encoded here, so
  // a "+" in the email is sent as "%2B".
  const query = new URLSearchParams({
    platform: 'web',
    email,
    language,
    is_workspace: String(isWorkspace),
    is_family: String(isFamily),
    client_version: getAppVersion(),
  });
  const response = await fetchUncached(`${serviceUrls.SMART_CARDS_URL}?${query}`, { signal });
  // `fetch` also resolves for statuses such as 404 or 500, so they have to be turned into errors
  // here.
  if (!response.ok) throw await createHttpError(response);
  const cards: unknown = await response.json();
  // Only the outer array is checked, and the cards themselves are taken as they come.
  if (!Array.isArray(cards)) throw new TypeError('fetchSmartCards(): the response is not a list');
  return cards;
}
