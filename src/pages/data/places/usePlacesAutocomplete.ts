import { useRef, useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { useDebounceCallback } from '../../kit/hooks/useDebounceCallback';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { loadMapsApi } from './loadMapsApi';
import {
  createPlacesSession,
  fetchPlaceDetails,
  fetchPlaceSuggestions,
  type PlaceSuggestion,
} from './placesService';

/** How long after the last keystroke places are searched, in milliseconds. */
const SEARCH_DELAY = 300;
const CACHE_KEY = 'velmolocationcache1';
const CACHE_TIME = 24 * 60 * 60_000;

type Cache = Record<string, { readonly data: readonly PlaceSuggestion[]; readonly maxAge: number }>;

/** Returns the searches of the last 24 hours. */
function readCache(): Cache {
  try {
    const entries = Object.entries(JSON.parse(sessionStorage.getItem(CACHE_KEY) ?? '{}') as Cache);
    return Object.fromEntries(entries.filter(([, { maxAge }]) => maxAge > Date.now()));
  } catch {
    return {};
  }
}

function writeCache(input: string, data: readonly PlaceSuggestion[]): void {
  try {
    const cache: Cache = { ...readCache(), [input]: { data, maxAge: Date.now() + CACHE_TIME } };
    sessionStorage.setItem(CACHE_KEY, JSON.stringify(cache));
  } catch {
    // The storage is full. The next search asks Google again.
  }
}

/**
 * Suggests places for a typed text. There are no suggestions while the maps script can't be loaded, so the text
 * must be usable without them.
 */
export function usePlacesAutocomplete() {
  const { locale } = useI18n();
  const [suggestions, setSuggestions] = useState<readonly PlaceSuggestion[]>([]);
  const session = useRef<object>(null);
  const lastInput = useRef('');

  const fetchSuggestions = useStableCallback(async (input: string) => {
    try {
      await loadMapsApi();
      session.current ??= createPlacesSession();
      const found = readCache()[input]?.data ?? (await fetchPlaceSuggestions(input, session.current, locale));
      writeCache(input, found);
      if (input === lastInput.current) setSuggestions(found);
    } catch {
      if (input === lastInput.current) setSuggestions([]);
    }
  });
  const suggest = useDebounceCallback(fetchSuggestions, SEARCH_DELAY);

  const search = useStableCallback((input: string) => {
    lastInput.current = input;
    if (input) suggest(input);
    else clear();
  });
  const clear = useStableCallback(() => {
    lastInput.current = '';
    suggest.cancel();
    setSuggestions([]);
  });
  /** Returns the name and address of the place, or the suggestion's own text if they can't be read. */
  const choose = useStableCallback(async ({ placeId, description }: PlaceSuggestion): Promise<string> => {
    clear();
    session.current = null;
    try {
      const { displayName, formattedAddress } = await fetchPlaceDetails(placeId, locale);
      return [displayName, formattedAddress].filter(Boolean).join(', ') || description;
    } catch {
      return description;
    }
  });
  return { suggestions, search, clear, choose };
}
