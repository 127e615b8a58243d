import type { IncomingMessage } from 'node:http';

/** The origins of the client's own pages. */
export const PAGE_ORIGINS = ['https://localhost', 'velmo://localhost'];

const LOOPBACK_HOST = /^(127\.0\.0\.1|localhost|\[::1\])(:\d+)?$/i;

/**
 * Whether the request comes from a local program, the client's pages or the service's own pages. Any website
 * that the user visits can send requests to a loopback port. The browser then names the site in Origin, or in
 * Host if the site has pointed its own domain at this computer.
 */
export function isTrustedRequest({ headers: { host = '', origin } }: IncomingMessage): boolean {
  if (!LOOPBACK_HOST.test(host)) return false;
  return origin === undefined || origin === `http://${host}` || PAGE_ORIGINS.includes(origin);
}
