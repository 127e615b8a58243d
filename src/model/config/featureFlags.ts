const PREFIX = 'FEATURE_';

interface PageGlobals {
  /** Each page's HTML sets this before any module runs. */
  _INITIALIZE_LOCATION_SEARCH_?: unknown;
  document?: { body: unknown };
}

/** Returns the feature flags in a query string, keyed by name without the prefix. */
export function parseLocationSearch(search: string): Map<string, string> {
  return new Map(
    [...new URLSearchParams(search)]
      .filter(([name]) => name.startsWith(PREFIX) && name !== PREFIX)
      .map(([name, value]) => [name.slice(PREFIX.length), value]),
  );
}

const isTrue = (value: string | undefined) => value === '1';

/** Every flag is off in the main process and in the bridge, which runs before the document has a body. */
export function readFeatureFlags({ _INITIALIZE_LOCATION_SEARCH_: search, document }: PageGlobals) {
  if (typeof search !== 'string' && document?.body) {
    throw new ReferenceError(
      "_INITIALIZE_LOCATION_SEARCH_ wasn't initialized which means some FEATURES might won't work",
    );
  }
  const flags = parseLocationSearch(typeof search === 'string' ? search : '');
  const isHttpOnly = isTrue(flags.get('HTTP_SYNC_ONLY'));
  const hasApiHost = flags.has('API_HOST') && (flags.has('WS_API_HOST') || isHttpOnly);
  if (flags.has('API_HOST') && !hasApiHost) {
    console.info(
      '✔ You should always use `API_HOST` and `WS_API_HOST` together or `API_HOST` and `HTTP_SYNC_ONLY`',
    );
  }
  return {
    /** Skips the loading screen and doesn't wait for the first sync. */
    FEATURE_NO_LOADER: isTrue(flags.get('NO_LOADER')),
    /** Makes the page throw on start-up, to show the crash page. */
    FEATURE_FORCE_CRASH: isTrue(flags.get('FORCE_CRASH')),
    /** Lists a board's automations in their prompt form in English, too. */
    FEATURE_BOARD_AUTOMATIONS_PROMPT_UI: isTrue(flags.get('BOARD_AUTOMATIONS_PROMPT_UI')),
  };
}

export const { FEATURE_NO_LOADER, FEATURE_FORCE_CRASH, FEATURE_BOARD_AUTOMATIONS_PROMPT_UI } =
  readFeatureFlags(globalThis as PageGlobals);
