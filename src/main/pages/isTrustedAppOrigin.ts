const PACKAGED_TRUSTED_ORIGINS: ReadonlySet<string> = new Set(['https://localhost', 'velmo://localhost']);

function originOf(url: string): string {
  if (!URL.canParse(url)) return url;
  // `URL.origin` is "null" for custom schemes, so build the origin by hand.
  const { protocol, host } = new URL(url);
  return `${protocol}//${host}`;
}

/** Whether a URL belongs to the application's own pages. */
export function isTrustedAppOrigin(url: string | null | undefined): boolean {
  return Boolean(url) && PACKAGED_TRUSTED_ORIGINS.has(originOf(url as string));
}
