const PACKAGED_TRUSTED_ORIGINS: ReadonlySet<string> = new Set(['https://localhost', 'velmo://localhost']);

function originOf(address: string): string {
  if (!URL.canParse(address)) return address;
  // `origin` is "null" for schemes that the platform doesn't know.
  const { protocol, host } = new URL(address);
  return `${protocol}//${host}`;
}

/** Whether an address belongs to the application's own pages. */
export function isTrustedAppOrigin(address: string | null | undefined): boolean {
  return Boolean(address) && PACKAGED_TRUSTED_ORIGINS.has(originOf(address as string));
}
