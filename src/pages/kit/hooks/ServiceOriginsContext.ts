import { createContext } from 'react';

interface ServiceOrigins {
  /** The origin of the service's REST API. */
  api: string;
  /** The origin of the web app, used for links that must work outside this app. */
  web: string;
}

/** Each origin is a scheme and host without a trailing slash. The page provides them at start-up. */
export const ServiceOriginsContext = createContext<ServiceOrigins>({
  api: 'https://localhost',
  web: 'https://localhost',
});
