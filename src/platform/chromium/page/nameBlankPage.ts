/**
 * Gives the blank page in which a window opens the title that is its address. The title bar would otherwise show the
 * address itself.
 *
 * This function's source is injected into pages, so it must not reference anything outside its own body.
 */
export function nameBlankPage(): void {
  if (self !== top || location.protocol !== 'data:' || document.documentElement) return;
  const root = document.createElement('html');
  root.append(document.createElement('head'));
  document.append(root);
  document.title = decodeURI(location.pathname).replace(/,$/, '');
}
