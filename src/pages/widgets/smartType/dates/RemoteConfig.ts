import { getServiceOrigin } from '../../../../model/config/getServiceOrigin';
import { WIT_API_KEY } from '../../../../model/config/thirdPartyServices';
import { captureException } from '../../../../model/utils/captureException';
import { fetchUncached } from '../../../kit/utils/fetchUncached';

export enum RemoteConfigKey {
  WIT_API_KEY = 'wit_ai_application_keys',
  INDEXED_DB_ENABLED = 'web_indexdb_enabled',
}

const defaultConfig: Record<RemoteConfigKey, string> = {
  [RemoteConfigKey.WIT_API_KEY]: JSON.stringify({ en: WIT_API_KEY }),
  [RemoteConfigKey.INDEXED_DB_ENABLED]: 'false',
};

const TIMEOUT = 60_000;

type Values = Partial<Record<RemoteConfigKey, string>>;

async function fetchValues(): Promise<Values> {
  const response = await fetchUncached(`${getServiceOrigin()}/content/remote_config`, {
    signal: AbortSignal.timeout(TIMEOUT),
  });
  if (!response.ok) throw new Error(response.statusText);
  return response.json();
}

/** The configuration that the service publishes for all clients. It is cached once it has been fetched. */
export class RemoteConfig {
  private _values: Promise<Values> | null = null;

  /** Returns the built-in value if the fetch fails. The next call then retries the fetch. */
  async getValue(key: RemoteConfigKey): Promise<string> {
    this._values ??= fetchValues().catch((error) => {
      this._values = null;
      captureException(error);
      return {};
    });
    return (await this._values)[key] ?? defaultConfig[key];
  }
}
