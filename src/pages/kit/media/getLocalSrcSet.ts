import { isServiceLocal } from '../../../model/config/getServiceOrigin';

/**
 * Returns the `srcset` for a picture from the local service, which uses plain HTTP. Chromium loads such a
 * picture either way, but logs a mixed-content warning if it has only `src`. Other HTTP pictures must have
 * only `src`: Chromium upgrades that to HTTPS, whereas it blocks them in `srcset`.
 */
export function getLocalSrcSet(url: string): string | undefined {
  return url.startsWith('http:') && URL.canParse(url) && isServiceLocal(url) ? new URL(url).href : undefined;
}
