/** Known to the service, which answers older clients differently. */
export function getAppVersion(): string {
  return '5.0.115';
}
