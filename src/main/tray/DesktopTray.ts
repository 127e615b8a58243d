import { Cleanup } from '../../base/Cleanup';
import type { DesktopShell, MenuItem, ShellTray, TrayImage } from '../../platform/DesktopShell';
import badge2x from './images/badge@2x.png?inline';
import badge from './images/badge.png?inline';
import plain2x from './images/plain@2x.png?inline';
import plain from './images/plain.png?inline';
import warning2x from './images/warning@2x.png?inline';
import warning from './images/warning.png?inline';

export enum DesktopTrayStatus {
  NONE = 0,
  LOADING = 1,
  BADGE = 2,
  WARNING = 3,
}

const PLAIN: TrayImage = { name: 'plain', single: plain, double: plain2x };

const IMAGES: Record<DesktopTrayStatus, TrayImage> = {
  [DesktopTrayStatus.NONE]: PLAIN,
  [DesktopTrayStatus.LOADING]: PLAIN,
  [DesktopTrayStatus.BADGE]: { name: 'badge', single: badge, double: badge2x },
  [DesktopTrayStatus.WARNING]: { name: 'warning', single: warning, double: warning2x },
};

/** The tray icon, whose image reflects the application's status. */
export class DesktopTray {
  static create(shell: Pick<DesktopShell, 'createTray' | 'theme'>, onClick: () => void): DesktopTray {
    const icon = shell.createTray({ icon: PLAIN, tooltip: 'Velmo' });
    const tray = new DesktopTray(icon);
    tray._cleanup.add(() => icon.destroy());
    tray._cleanup.add(icon.on('click', onClick));
    // The system only tints the image when it is set, so set it again after a theme change.
    tray._cleanup.add(shell.theme.on('change', () => icon.setIcon(IMAGES[tray._status])));
    return tray;
  }

  private readonly _cleanup = new Cleanup();
  private _status = DesktopTrayStatus.LOADING;

  constructor(private readonly _tray: ShellTray) {}

  setStatus(status: DesktopTrayStatus): void {
    if (status === this._status) return;
    this._status = status;
    this._tray.setIcon(IMAGES[status]);
  }

  /** The menu is rebuilt each time it opens, so that it reflects the current state. */
  setMenu(createMenu: () => MenuItem[]): void {
    const update = () => this._tray.setMenu(createMenu());
    this._cleanup.add(this._tray.on('menu-open', update));
    update();
  }

  destroy(): void {
    this._cleanup.run();
  }
}
