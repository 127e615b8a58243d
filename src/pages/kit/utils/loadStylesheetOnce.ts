/** The returned function adds the style sheet to the page at its first call. */
export function loadStylesheetOnce(address: string): () => void {
  let isLoaded = false;
  return () => {
    if (isLoaded) return;
    isLoaded = true;
    const link = document.createElement('link');
    link.rel = 'stylesheet';
    link.href = address;
    document.head.append(link);
  };
}
