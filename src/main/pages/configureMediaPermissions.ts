import type { ShellPages } from '../../platform/DesktopShell';
import { isTrustedAppOrigin } from './isTrustedAppOrigin';

/** Grants microphone access to the application's own pages and denies every other permission. */
export function configureMediaPermissions(pages: ShellPages): void {
  pages.setPermissionRule(({ permission, url }) => permission === 'audio' && isTrustedAppOrigin(url));
}
