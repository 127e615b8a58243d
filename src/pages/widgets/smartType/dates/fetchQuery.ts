import { format } from 'date-fns';
import { getSystemTimeZone } from '../../../../i18n/timeZones/getSystemTimeZone';
import { getOutsideOrigin } from '../../../../model/config/getOutsideOrigin';
import { WIT_API_KEY } from '../../../../model/config/thirdPartyServices';
import { fetchUncached } from '../../../kit/utils/fetchUncached';
import { RemoteConfig, RemoteConfigKey } from './RemoteConfig';
import { MAX_QUERY_LENGTH } from './witQuery';

const API_VERSION = '20231227';

export interface WitDateTimeItem {
  readonly start: number;
  readonly end: number;
  readonly type: string;
  readonly value?: string;
  readonly grain?: string;
  readonly from?: { readonly value?: string; readonly grain?: string };
  /** The possible meanings, most likely first. They can be different days. */
  readonly values?: readonly { readonly type: string; readonly grain?: string }[];
  /** Only sent by the local service, for times such as "6:05". */
  readonly valueOn24HourClock?: string;
}

interface WitResponse {
  readonly entities?: { readonly 'wit$datetime:datetime'?: readonly WitDateTimeItem[] };
}

interface WitRequest {
  language: string;
  query: string;
  /** A country code. Dates such as 3/4 are read in the order of this country. */
  region: string;
  signal?: AbortSignal | undefined;
}

/** The remote configuration doesn't depend on the account, so one instance serves the whole page. */
const remoteConfig = new RemoteConfig();

function parseKeys(text: string): Record<string, unknown> {
  try {
    return JSON.parse(text) ?? {};
  } catch {
    return {};
  }
}

/** The date service uses a separate API key for each language. The English key is the fallback. */
async function getWitAiApplicationKeys(language: string): Promise<string> {
  const keys = parseKeys(await remoteConfig.getValue(RemoteConfigKey.WIT_API_KEY));
  return (
    [keys[language], keys.en].find((key): key is string => typeof key === 'string' && key !== '') ??
    WIT_API_KEY
  );
}

/** Requests the dates and times that the date service finds in a text. */
export async function fetchQuery({ language, query, region, signal }: WitRequest): Promise<WitResponse> {
  if (!query || query.length > MAX_QUERY_LENGTH)
    throw new Error('fetchQuery(): query length is out of bounds');
  const timezone = getSystemTimeZone();
  const key = await getWitAiApplicationKeys(language);
  const context = JSON.stringify({
    timezone,
    reference_time: format(Date.now(), "yyyy-MM-dd'T'HH:mm:ssxxx"),
    locale: `${language}_${region}`,
  });
  const parameters = new URLSearchParams({ q: query, verbose: 'true', context });
  const response = await fetchUncached(`${getOutsideOrigin('wit')}/message?${parameters}`, {
    headers: {
      Authorization: `Bearer ${key}`,
      Accept: `application/vnd.wit.${API_VERSION}+json`,
      'Content-Type': 'application/json',
    },
    signal: signal ?? null,
  });
  if (!response.ok) throw new Error(response.statusText);
  return response.json();
}
