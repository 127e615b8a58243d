/** The parts of the maps script's places library that Velmo uses. */
interface PlacesLibrary {
  readonly AutocompleteSessionToken: new () => object;
  readonly AutocompleteSuggestion: {
    fetchAutocompleteSuggestions(request: {
      readonly input: string;
      readonly sessionToken: object;
      readonly language: string;
    }): Promise<{ readonly suggestions: readonly { readonly placePrediction?: PlacePrediction | null }[] }>;
  };
  readonly Place: new (options: {
    readonly id: string;
    readonly requestedLanguage: string;
  }) => { fetchFields(options: { readonly fields: readonly string[] }): Promise<{ readonly place: Place }> };
}

interface PlacePrediction {
  readonly placeId: string;
  readonly text?: { readonly text: string } | null;
  readonly mainText?: { readonly text: string } | null;
  readonly secondaryText?: { readonly text: string } | null;
}

interface Place {
  readonly displayName?: string | null;
  readonly formattedAddress?: string | null;
}

export interface PlaceSuggestion {
  readonly placeId: string;
  /** The place without its address. */
  readonly name: string;
  readonly description: string;
  readonly secondaryText: string;
}

/**
 * The global is read at each call because the maps script defines it only once loaded. Callers
 * must await loadMapsApi first, or this throws.
 */
function getLibrary(): PlacesLibrary {
  const { google } = globalThis as { google?: { maps?: { places?: PlacesLibrary } } };
  const library = google?.maps?.places;
  if (!library) throw new Error('google.maps.places is not available.');
  return library;
}

/** Google charges for a search by session: all requests up to the choice of a place. */
export function createPlacesSession(): object {
  // The parentheses make new apply to the class that getLibrary returns, not to getLibrary itself.
  return new (getLibrary().AutocompleteSessionToken)();
}

/**
 * Pass the same session token for each search until a place is chosen, then start a new session.
 */
export async function fetchPlaceSuggestions(
  input: string,
  sessionToken: object,
  language: string,
): Promise<PlaceSuggestion[]> {
  const request = { input, sessionToken, language };
  const { suggestions } = await getLibrary().AutocompleteSuggestion.fetchAutocompleteSuggestions(request);
  // Suggestions without a place prediction are left out. With the main text "Louvre" and the full
  // text "Louvre, Paris", the name is "Louvre" and the description "Louvre, Paris". An empty or
  // missing main text makes the full text the name as well.
  return suggestions.flatMap(({ placePrediction: prediction }) =>
    prediction
      ? {
          placeId: prediction.placeId,
          name: prediction.mainText?.text || prediction.text?.text || '',
          description: prediction.text?.text ?? '',
          secondaryText: prediction.secondaryText?.text ?? '',
        }
      : [],
  );
}

/**
 * Rejects if the library isn't loaded or the request fails, and the caller then falls back to the
 * suggestion's description.
 */
export async function fetchPlaceDetails(placeId: string, language: string): Promise<Place> {
  const place = new (getLibrary().Place)({ id: placeId, requestedLanguage: language });
  // A new Place knows little more than its id. Only the fields named here are fetched, so a member
  // added to the Place interface must be added to this list too.
  return (await place.fetchFields({ fields: ['displayName', 'formattedAddress'] })).place;
}
