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

/** Opens an external URL. Returns the new window and whether the popup was blocked. */
export function openNewWindowUrl(url: string, onClosed?: () => void): [Window | null, boolean] {
  const opened = window.open(url, '_blank');
  if (opened && !isPopupBlocked(opened)) {
    if (onClosed) watchClosing(opened, onClosed);
    return [opened, false];
  }
  // The desktop app opens web URLs in the system browser, so a missing window doesn't mean they were blocked.
  return [opened, !/^https?:\/\//i.test(url)];
}
