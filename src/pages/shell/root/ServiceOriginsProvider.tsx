/*
 * Supplies the API and web origins from the configuration through a context.
 */
import { type ReactNode, useMemo } from 'react';
import { serviceUrls } from '../../../model/config/serviceUrls';
import { ServiceOriginsContext } from '../../kit/hooks/ServiceOriginsContext';

/** Tells the kit's components where the service is. */
export function ServiceOriginsProvider({ children }: { children?: ReactNode }) {
  // The empty dependency list keeps one object, so a re-render does not update every consumer.
  const origins = useMemo(
    () => ({ api: serviceUrls.SETTINGS_API_ORIGIN_URL, web: serviceUrls.SETTINGS_WEB_ORIGIN_URL }),
    [],
  );
  return <ServiceOriginsContext value={origins}>{children}</ServiceOriginsContext>;
}
