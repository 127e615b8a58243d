import { createContext } from 'react';

interface ServiceOrigins {
  /** Of the service's REST interface. */
  api: string;
  /** Of the web app, whose links work outside this application. */
  web: string;
}

/** Scheme and host, without a slash at the end; provided by the page's start. */
export const ServiceOriginsContext = createContext<ServiceOrigins>({
  api: 'https://localhost',
  web: 'https://localhost',
});
