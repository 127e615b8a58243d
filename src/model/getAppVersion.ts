/** The version that is sent to the service, which responds differently to older clients. */
export function getAppVersion(): string {
  return '5.0.115';
}
