import { openNewWindowUrl } from './openNewWindowUrl';

/** Opens a URL that comes from other people, such as a meeting link. Ignores everything but web pages. */
export function openWebUrl(url: string): void {
  if (/^https?:\/\//i.test(url)) openNewWindowUrl(url);
}
