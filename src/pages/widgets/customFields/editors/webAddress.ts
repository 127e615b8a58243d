const LABEL = String.raw`[a-z\d-]{1,63}\.`;
const DOMAIN = String.raw`(?:${LABEL})*[a-z\d](?:[a-z\d-]{0,253}[a-z\d])?\.[a-z]{2,63}`;
const IP_ADDRESS = String.raw`\d{1,3}(?:\.\d{1,3}){3}`;
const WEB_ADDRESS = new RegExp(
  String.raw`^(?:https?://)?(?:${DOMAIN}|${IP_ADDRESS})(?::\d{1,5})?(?:[/?](?:%[a-f\d]{2}|[\w\-+.?/@~#&=])*)?$`,
  'i',
);

/** Whether the text is a web address as people type it, with or without "https://". */
export function isWebAddress(text: string): boolean {
  return WEB_ADDRESS.test(text);
}

/** Adds "https://" to an address without a scheme. */
export function toAbsoluteUrl(address: string): string {
  return /^[a-z][a-z\d+.-]*:\/\//i.test(address) ? address : `https://${address}`;
}
