const PACKAGED_TRUSTED_ORIGINS: ReadonlySet<string> = new Set(['https://localhost', 'velmo://localhost']);

function originOf(url: string): string {
  if (!URL.canParse(url)) return url;
  // `origin` is "null" for schemes that the platform doesn't know.
  const { protocol, host } = new URL(url);
  return `${protocol}//${host}`;
}

/** Whether an address belongs to the application's own pages. */
export function isTrustedAppOrigin(url: string | null | undefined): boolean {
  return Boolean(url) && PACKAGED_TRUSTED_ORIGINS.has(originOf(url as string));
}
