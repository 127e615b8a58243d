import type { ReactNode } from 'react';

const DEFAULT_LINK_PROTOCOL = 'https://';

/** A new pattern each time: a shared one would remember where the last search stopped. */
export function getUrlRegex(): RegExp {
  // The host ends at its first dot: looking for the last one takes seconds on a long row of dots.
  return /(?:www\.|(?:https?|ftp|news|file)+:\/\/)[\w.-][\w-]*\.[\w/:@=.+?,#%&()~-]*[^.|'# !(?,><;)]/giu;
}

export interface WrapLinkProps {
  key: string;
  href: string;
}

export function buildWrapLinkProps(key: string, url: string): WrapLinkProps {
  return { key, href: /^http/i.test(url) ? url : DEFAULT_LINK_PROTOCOL + url };
}

export type WrapLink = (key: string, url: string) => ReactNode;

export const defaultWrapLink: WrapLink = (key, url) => (
  <a key={key} href={buildWrapLinkProps(key, url).href}>
    {url}
  </a>
);

/** For rows that open on a click: the link is followed without opening its row. */
export const nonPropagatingWrapLink: WrapLink = (key, url) => (
  <a
    key={key}
    href={buildWrapLinkProps(key, url).href}
    target="_blank"
    rel="noreferrer"
    onClick={(event) => event.stopPropagation()}
  >
    {url}
  </a>
);

/** The text with its links as elements, or the text as it was given when it has none. */
export function linkifyText<Text extends string | null | undefined>(
  text: Text,
  wrapLink: WrapLink = defaultWrapLink,
): Text | ReactNode[] {
  if (!text) return text;
  const pieces: ReactNode[] = [];
  let end = 0;
  for (const [index, match] of [...text.matchAll(getUrlRegex())].entries()) {
    pieces.push(text.slice(end, match.index), wrapLink(`match${index}`, match[0]));
    end = match.index + match[0].length;
  }
  return pieces.length > 0 ? [...pieces, text.slice(end)] : text;
}
