import type { ShellPages } from '../../platform/DesktopShell';
import { isTrustedAppOrigin } from './isTrustedAppOrigin';

/** The application's own pages may record sound; nobody may anything else. */
export function configureMediaPermissions(pages: ShellPages): void {
  pages.setPermissionRule(({ permission, url }) => permission === 'audio' && isTrustedAppOrigin(url));
}
