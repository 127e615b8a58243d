/** What each system writes into its browsers' version text; some write two of them, and the last one counts. */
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
