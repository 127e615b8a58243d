import type { OpenPageConnection } from './openPageConnection';

/**
 * Reports that one of the scripts in the page's own HTML has failed to load. Without it, the page stays empty.
 *
 * This function's source is injected into pages, so it must not reference anything outside its own body.
 */
export function reportMissingScripts({ sendToShell }: OpenPageConnection): void {
  function handleError({ target }: Event): void {
    // Third-party scripts also fail while the computer is offline, and the page works without them.
    const isOwnScript = target instanceof HTMLScriptElement && target.src.startsWith(`${location.origin}/`);
    if (isOwnScript && document.readyState !== 'complete') sendToShell(['failed']);
  }
  addEventListener('error', handleError, { capture: true });
}
