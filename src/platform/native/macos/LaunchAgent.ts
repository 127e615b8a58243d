/*
 * Switches starting at login on and off by writing or deleting one file, whose presence is the
 * only record of the setting.
 */
import { existsSync, mkdirSync, rmSync, writeFileSync } from 'node:fs';
import { homedir } from 'node:os';
import { dirname, join } from 'node:path';
import { escape as escapeXml } from 'es-toolkit';
import type { NativeLoginItem } from '../NativeDesktop';

const LABEL = 'com.velmo.desktop';

/** The property list in the user's LaunchAgents folder that makes macOS start the application at login. */
export class LaunchAgent implements NativeLoginItem {
  private readonly _path: string;

  constructor(
    private readonly _command: readonly string[],
    homeFolder = homedir(),
  ) {
    this._path = join(homeFolder, 'Library/LaunchAgents', `${LABEL}.plist`);
  }

  isEnabled(): boolean {
    return existsSync(this._path);
  }

  setEnabled(isEnabled: boolean): void {
    if (!isEnabled) {
      // With force, switching off twice is no error.
      rmSync(this._path, { force: true });
      return;
    }
    // Each argument gets its own string element, so spaces need no shell quoting, but "&" and "<"
    // would break the XML unescaped.
    const parameters = this._command.map((parameter) => `<string>${escapeXml(parameter)}</string>`);
    // The folder may not exist yet, and with recursive it is no error if it does.
    mkdirSync(dirname(this._path), { recursive: true });
    writeFileSync(
      this._path,
      `<?xml version="1.0" encoding="UTF-8"?>
<!DOCTYPE plist PUBLIC "-//Apple//DTD PLIST 1.0//EN" "http://www.apple.com/DTDs/PropertyList-1.0.dtd">
<plist version="1.0">
<dict>
  <key>Label</key><string>${LABEL}</string>
  <key>ProgramArguments</key><array>${parameters.join('')}</array>
  <key>RunAtLoad</key><true/>
</dict>
</plist>
`,
    );
  }
}
