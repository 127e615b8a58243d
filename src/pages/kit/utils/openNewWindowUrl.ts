const POLL_INTERVAL = 1000;

export function isPopupBlocked(opened: Window | null | undefined): boolean {
  return opened?.closed !== false;
}

function watchClosing(opened: Window, onClosed: () => void): void {
  const timer = setInterval(() => {
    if (opened.closed === false) return;
    clearInterval(timer);
    onClosed();
  }, POLL_INTERVAL);
}

/** Opens an outside page; gives its window and whether it was blocked. */
export function openNewWindowUrl(url: string, onClosed?: () => void): [Window | null, boolean] {
  const opened = window.open(url, '_blank');
  if (opened && !isPopupBlocked(opened)) {
    if (onClosed) watchClosing(opened, onClosed);
    return [opened, false];
  }
  // The desktop hands web addresses to the browser: they open, but no window comes back.
  return [opened, !/^https?:\/\//i.test(url)];
}
