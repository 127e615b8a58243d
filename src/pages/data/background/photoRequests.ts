import { useEffect, useState } from 'react';
import { getOutsideOrigin } from '../../../model/config/getOutsideOrigin';
import { UNSPLASH_ACCESS_KEY, UNSPLASH_COLLECTION_ID } from '../../../model/config/thirdPartyServices';
import { fetchUncached } from '../../kit/utils/fetchUncached';
import { createHttpError } from '../rest/createHttpError';

const PHOTOS_PER_PAGE = '30';

export interface Photo {
  readonly id: string;
  readonly color: string | null;
  readonly urls: { readonly raw: string };
  readonly alt_description: string | null;
  readonly user?: { readonly name: string };
}

async function request<Result>(path: string, parameters: object, signal?: AbortSignal): Promise<Result> {
  const query = new URLSearchParams({ ...parameters, client_id: UNSPLASH_ACCESS_KEY });
  const response = await fetchUncached(`${getOutsideOrigin('unsplash')}${path}?${query}`, {
    signal: signal ?? null,
  });
  if (!response.ok) throw await createHttpError(response);
  return response.json();
}

async function fetchPhotos(query: string, signal: AbortSignal): Promise<readonly Photo[]> {
  const page = { per_page: PHOTOS_PER_PAGE, orientation: 'landscape' };
  const photos = query
    ? (await request<{ results: Photo[] }>('/search/photos', { ...page, query }, signal)).results
    : await request<Photo[]>(`/collections/${UNSPLASH_COLLECTION_ID}/photos`, page, signal);
  if (!Array.isArray(photos)) throw new TypeError('The photo service returned no list of photos');
  return photos;
}

/** The photo service requires this report whenever one of its photos is put to use. */
export async function trackPhotoDownload(photoId: string): Promise<void> {
  await request(`/photos/${encodeURIComponent(photoId)}/download`, {});
}

interface LoadedPhotos {
  /** The query that the photos belong to. */
  readonly query: string;
  /** Null if they could not be loaded. */
  readonly photos: readonly Photo[] | null;
}

/** Loads the photos that match the query, or our collection if it is empty. The last result stays meanwhile. */
export function usePhotos(query: string): LoadedPhotos | undefined {
  const [loaded, setLoaded] = useState<LoadedPhotos>();
  useEffect(() => {
    const controller = new AbortController();
    const show = (photos: LoadedPhotos['photos']) => {
      if (!controller.signal.aborted) setLoaded({ query, photos });
    };
    fetchPhotos(query, controller.signal).then(show, () => show(null));
    return () => controller.abort();
  }, [query]);
  return loaded;
}
