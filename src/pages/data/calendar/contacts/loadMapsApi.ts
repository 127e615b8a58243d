import { once } from 'es-toolkit';
import { getOutsideOrigin } from '../../../../model/config/getOutsideOrigin';
import { GOOGLE_PLACES_KEY } from '../../../../model/config/thirdPartyServices';

/** The global function that the maps script calls when it is ready. */
export const CALLBACK_NAME = 'velmoLoadPlacesApi';

/** Loads the script that suggests places. Later calls do nothing. */
export const loadMapsApi = once((): void => {
  const query = new URLSearchParams({ key: GOOGLE_PLACES_KEY, libraries: 'places', callback: CALLBACK_NAME });
  const script = document.createElement('script');
  script.async = true;
  script.src = `${getOutsideOrigin('google-maps')}/maps/api/js?${query}`;
  document.head?.append(script);
});
