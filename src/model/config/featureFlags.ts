const PREFIX = 'FEATURE_';

/** The flags in a query, by their names without the prefix. */
export function parseLocationSearch(search: string): Map<string, string> {
  return new Map(
    [...new URLSearchParams(search)]
      .filter(([name]) => name.startsWith(PREFIX) && name !== PREFIX)
      .map(([name, value]) => [name.slice(PREFIX.length), value]),
  );
}

/** Each page's document sets it before any module runs; the main process has none. */
const { _INITIALIZE_LOCATION_SEARCH_ = '' } = globalThis as { _INITIALIZE_LOCATION_SEARCH_?: string };
const flags = parseLocationSearch(_INITIALIZE_LOCATION_SEARCH_);
const isTrue = (value: string | undefined) => value === '1';

/** The page shows no loader, and doesn't wait for the first sync. */
export const FEATURE_NO_LOADER = isTrue(flags.get('NO_LOADER'));
/** The page fails at once, which shows the crash page. */
export const FEATURE_FORCE_CRASH = isTrue(flags.get('FORCE_CRASH'));
