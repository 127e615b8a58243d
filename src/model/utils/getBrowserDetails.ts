/** Such as "Chrome 156". */
export function getBrowserDetails(userAgent = navigator.userAgent): string {
  // Edge calls itself Chrome too.
  const [, name, version] = /(Edg)\/(\d+)/.exec(userAgent) ?? /(Chrome|Firefox)\/(\d+)/.exec(userAgent) ?? [];
  return name ? `${name === 'Edg' ? 'Edge' : name} ${version}` : userAgent;
}
