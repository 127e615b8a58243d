import type { ReactNode } from 'react';

const DEFAULT_LINK_PROTOCOL = 'https://';

/** Returns a new RegExp on each call, because a shared global RegExp would keep its `lastIndex`. */
export function getUrlRegex(): RegExp {
  // The host part stops at its first dot. Matching to the last dot backtracks for seconds on many dots. The last
  // character must not be a space, quotation mark, bracket or other punctuation of the text around the link.
  return /(?:www\.|(?:https?|ftp|news|file)+:\/\/)[\w.-][\w-]*\.[\p{L}\p{M}\w/:@=.+?,#%&()~-]*[^\s\p{Pi}\p{Pf}\p{Ps}\p{Pe}.|'"#!?,><;،؛؟。、，！？；：]/giu;
}

/** Finds the links in a text, including a bracket at the end that belongs to the URL, as in "/Mercury_(planet)". */
function findUrls(text: string): { start: number; url: string }[] {
  return Array.from(text.matchAll(getUrlRegex()), ({ index: start, 0: match }) => {
    const isBracketOpen = match.lastIndexOf('(') > match.lastIndexOf(')');
    return { start, url: isBracketOpen && text[start + match.length] === ')' ? `${match})` : match };
  });
}

export interface WrapLinkProps {
  key: string;
  href: string;
}

export function buildWrapLinkProps(key: string, url: string): WrapLinkProps {
  return { key, href: /^https?:\/\//i.test(url) ? url : DEFAULT_LINK_PROTOCOL + url };
}

export type WrapLink = (key: string, url: string) => ReactNode;

export const defaultWrapLink: WrapLink = (key, url) => (
  <a key={key} href={buildWrapLinkProps(key, url).href}>
    {url}
  </a>
);

/** For links inside clickable rows: the click opens the link and does not propagate to the row. */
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

/** Returns the text split into strings and link elements, or the text unchanged if it has no links. */
export function linkifyText<Text extends string | null | undefined>(
  text: Text,
  wrapLink: WrapLink = defaultWrapLink,
): Text | ReactNode[] {
  if (!text) return text;
  const pieces: ReactNode[] = [];
  let end = 0;
  for (const [index, { start, url }] of findUrls(text).entries()) {
    pieces.push(text.slice(end, start), wrapLink(`match${index}`, url));
    end = start + url.length;
  }
  return pieces.length > 0 ? [...pieces, text.slice(end)] : text;
}
