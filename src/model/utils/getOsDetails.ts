/**
 * Substrings of `navigator.appVersion` and the systems they identify. If several match, the last one wins.
 */
const SYSTEMS = [
  ['Win', 'Windows'],
  ['Mac', 'MacOS'],
  ['X11', 'UNIX'],
  ['Linux', 'Linux'],
  ['iPhone', 'iPhone'],
  ['iPad', 'iPad'],
  ['Android', 'Android'],
] as const;

export function getOsDetails(appVersion = navigator.appVersion): string {
  return SYSTEMS.findLast(([mark]) => appVersion.includes(mark))?.[1] ?? 'Unknown OS';
}
