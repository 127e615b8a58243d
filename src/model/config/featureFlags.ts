const PREFIX = 'FEATURE_';

/** Returns the feature flags in a query string, keyed by name without the prefix. */
export function parseLocationSearch(search: string): Map<string, string> {
  return new Map(
    [...new URLSearchParams(search)]
      .filter(([name]) => name.startsWith(PREFIX) && name !== PREFIX)
      .map(([name, value]) => [name.slice(PREFIX.length), value]),
  );
}

/** Each page's HTML sets this global before any module runs. It is undefined in the main process. */
const { _INITIALIZE_LOCATION_SEARCH_ = '' } = globalThis as { _INITIALIZE_LOCATION_SEARCH_?: string };
const flags = parseLocationSearch(_INITIALIZE_LOCATION_SEARCH_);
const isTrue = (value: string | undefined) => value === '1';

/** Skips the loading screen and doesn't wait for the first sync. */
export const FEATURE_NO_LOADER = isTrue(flags.get('NO_LOADER'));
/** Makes the page throw on start-up, to show the crash page. */
export const FEATURE_FORCE_CRASH = isTrue(flags.get('FORCE_CRASH'));
