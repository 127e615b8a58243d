/** Returns the browser's name and major version, such as "Chrome 156". */
export function getBrowserDetails(userAgent = navigator.userAgent): string {
  // Check for Edge first, because its user agent also contains "Chrome".
  const [, name, version] = /(Edg)\/(\d+)/.exec(userAgent) ?? /(Chrome|Firefox)\/(\d+)/.exec(userAgent) ?? [];
  return name ? `${name === 'Edg' ? 'Edge' : name} ${version}` : userAgent;
}
