import { mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { homedir } from 'node:os';
import { dirname, join } from 'node:path';
import type { NativeLoginItem } from '../NativeDesktop';

/** Desktops switch an entry off with one of these lines instead of deleting its file. */
const DISABLED = /^(Hidden\s*=\s*true|X-GNOME-Autostart-enabled\s*=\s*false)\s*$/m;

/** The file in the user's autostart folder that makes the desktop start the application at login. */
export class AutostartEntry implements NativeLoginItem {
  private readonly _path: string;

  constructor(
    private readonly _command: readonly string[],
    configFolder = process.env.XDG_CONFIG_HOME || join(homedir(), '.config'),
  ) {
    this._path = join(configFolder, 'autostart/velmo.desktop');
  }

  isEnabled(): boolean {
    try {
      return !DISABLED.test(readFileSync(this._path, 'utf8'));
    } catch {
      // The desktop cannot start an entry that is missing or unreadable either.
      return false;
    }
  }

  setEnabled(isEnabled: boolean): void {
    if (!isEnabled) {
      rmSync(this._path, { force: true });
      return;
    }
    const command = this._command.map(quote).join(' ');
    mkdirSync(dirname(this._path), { recursive: true });
    writeFileSync(this._path, `[Desktop Entry]\nType=Application\nName=Velmo\nExec=${command}\n`);
  }
}

/** Escapes an argument twice: for the command line, and then as a value in a desktop entry. */
function quote(argument: string): string {
  const quoted = `"${argument.replace(/["`$\\]/g, '\\$&').replaceAll('%', '%%')}"`;
  return quoted.replaceAll('\\', '\\\\').replaceAll('\n', '\\n');
}
