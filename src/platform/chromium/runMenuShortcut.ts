import type { DesktopShell, MenuItem, ShellWindow } from '../DesktopShell';

export interface MenuContext {
  platform: DesktopShell['platform'];
  app: Pick<DesktopShell['app'], 'requestQuit'>;
  window: Pick<ShellWindow, 'minimize'>;
}

/** Chromium itself handles the keys of the other roles: editing, zooming and closing the window. */
const ROLES: Record<string, { accelerator: string; run(context: MenuContext): void }> = {
  quit: { accelerator: 'CommandOrControl+Q', run: ({ app }) => app.requestQuit() },
  minimize: { accelerator: 'CommandOrControl+M', run: ({ window }) => window.minimize() },
};

/** Chromium cannot display a menu bar, so its items are only reachable through their keys. */
export function runMenuShortcut(menu: MenuItem[], keys: string[], context: MenuContext): void {
  const pressed = normalize(keys, context);
  for (const item of menu) {
    if (item.isEnabled === false) continue;
    if (item.submenu) runMenuShortcut(item.submenu, keys, context);
    const role = ROLES[item.role ?? ''];
    const accelerator = item.accelerator ?? role?.accelerator;
    if (!accelerator || normalize(accelerator.split('+'), context) !== pressed) continue;
    role?.run(context);
    item.onClick?.();
  }
}

function normalize(keys: string[], { platform }: MenuContext): string {
  const primary = platform === 'darwin' ? 'command' : 'control';
  const aliases: Record<string, string> = { cmd: 'command', ctrl: 'control', commandorcontrol: primary };
  const names = keys.map((key) => key.toLowerCase()).map((key) => aliases[key] ?? key);
  return names.sort().join('+');
}
