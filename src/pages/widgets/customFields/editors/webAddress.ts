const LABEL = String.raw`[\p{L}\d-]{1,63}\.`;
const DOMAIN = String.raw`(?:${LABEL})*[\p{L}\d](?:[\p{L}\d-]{0,253}[\p{L}\d])?\.\p{L}{2,63}`;
const IP_ADDRESS = String.raw`\d{1,3}(?:\.\d{1,3}){3}`;
const WEB_ADDRESS = new RegExp(
  String.raw`^(?:https?://)?(?:${DOMAIN}|${IP_ADDRESS})(?::\d{1,5})?(?:[/?#]\S*)?$`,
  'iu',
);

/**
 * Whether the text is a web address as people type it, with or without "https://". After the host, sites use every
 * character but spaces, and browsers copy some addresses with letters that aren't encoded.
 */
export function isWebAddress(text: string): boolean {
  return WEB_ADDRESS.test(text);
}

/** Adds "https://" to an address without a scheme. */
export function toAbsoluteUrl(address: string): string {
  return /^[a-z][a-z\d+.-]*:\/\//i.test(address) ? address : `https://${address}`;
}
