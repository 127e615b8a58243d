import { once } from 'es-toolkit';
import { getOutsideOrigin } from '../../../model/config/getOutsideOrigin';
import { GOOGLE_PLACES_KEY } from '../../../model/config/thirdPartyServices';
import { loadScriptOnce } from '../../kit/utils/loadScriptOnce';

/** The global function that the maps script calls when it is ready. */
export const CALLBACK_NAME = 'velmoLoadPlacesApi';

const getLoader = once(() => {
  const query = new URLSearchParams({ key: GOOGLE_PLACES_KEY, libraries: 'places', callback: CALLBACK_NAME });
  const url = `${getOutsideOrigin('google-maps')}/maps/api/js?${query}`;
  return loadScriptOnce(url, { callback: CALLBACK_NAME });
});

/** Loads the script that suggests places. Once it is loaded, later calls have no effect. */
export const loadMapsApi = (): Promise<unknown> => getLoader()();
