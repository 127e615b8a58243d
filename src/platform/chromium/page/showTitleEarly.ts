/**
 * Gives the window a title before the page has been parsed, which waits for the main process. Until then the title bar
 * would show the page's URL. The returned function must be called before parsing starts.
 *
 * This function's source is injected into pages, so it must not reference anything outside its own body.
 */
export function showTitleEarly(): () => void {
  if (document.documentElement) return () => {};
  const root = document.createElement('html');
  root.append(document.createElement('head'));
  document.append(root);
  document.title = 'Velmo';
  return () => root.remove();
}
