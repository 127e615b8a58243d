/** Returns a function that adds the stylesheet to the page on the first call. */
export function loadStylesheetOnce(url: string): () => void {
  let isLoaded = false;
  return () => {
    if (isLoaded) return;
    isLoaded = true;
    const link = document.createElement('link');
    link.rel = 'stylesheet';
    link.href = url;
    document.head.append(link);
  };
}
