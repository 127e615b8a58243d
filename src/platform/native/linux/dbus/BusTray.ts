import { Cleanup } from '../../../../base/Cleanup';
import { logError } from '../../../../base/logError';
import type { MenuItem, Rectangle, ShellTray, TrayImage } from '../../../DesktopShell';
import { EventListeners } from '../../../EventListeners';
import { decodePng } from '../../decodePng';
import type { BusTrayHost } from './BusTrayHost';
import type { SessionBus, Variant } from './SessionBus';
import { MENU_PATH, TrayMenu } from './TrayMenu';

const PATH = '/StatusNotifierItem';
const INTERFACE = 'org.kde.StatusNotifierItem';
/** Panels neither tint icons nor reveal their colour. This blue is legible on both light and dark ones. */
export const TINT = [0x2f, 0x86, 0xeb];

type Pixmap = [width: number, height: number, argb: Buffer];

/** A tray icon, served on the session bus as a status notifier item. */
export class BusTray extends EventListeners implements ShellTray {
  static create(bus: SessionBus, host: BusTrayHost, options: { icon: TrayImage; tooltip: string }): BusTray {
    const tray = new BusTray(bus, options.tooltip);
    tray.setIcon(options.icon);
    const methods = {
      Activate: () => void tray.emit('click'),
      ContextMenu: () => void tray.emit('right-click'),
      SecondaryActivate: () => undefined,
      Scroll: () => undefined,
    };
    tray._cleanup.add(bus.serve(PATH, { methods, getProperties: () => tray._getProperties() }));
    tray._cleanup.add(bus.serve(MENU_PATH, tray._menu));
    const name = `${INTERFACE}-${process.pid}-1`;
    bus.requestName(name).catch(logError.bound('BusTray.create()'));
    // The panel removes the icon when its name is released. This only fails if the bus has closed.
    tray._cleanup.add(() => void bus.releaseName(name).catch(() => {}));
    host.register(name);
    return tray;
  }

  private readonly _cleanup = new Cleanup();
  private readonly _menu: TrayMenu;
  private _pixmaps: Pixmap[] = [];
  private _title = '';

  constructor(
    private readonly _bus: SessionBus,
    private readonly _tooltip: string,
  ) {
    super();
    this._menu = new TrayMenu(_bus, () => this.emit('menu-open'));
  }

  setIcon({ single, double }: TrayImage): void {
    this._pixmaps = [single, double].map(createPixmap);
    this._bus.emitSignal(PATH, INTERFACE, 'NewIcon');
  }

  setTitle(title: string): void {
    this._title = title;
    this._bus.emitSignal(PATH, INTERFACE, 'NewTitle');
  }

  setMenu(menu: MenuItem[]): void {
    this._menu.setItems(menu);
  }

  /** Only the panel can open the menu, which it does on a right click. */
  popUpMenu(menu: MenuItem[]): void {
    this.setMenu(menu);
  }

  /** Panels don't reveal where an icon is. */
  getBounds(): Rectangle {
    return { x: 0, y: 0, width: 0, height: 0 };
  }

  destroy(): void {
    this._cleanup.run();
    this.clear();
  }

  private _getProperties(): Record<string, Variant> {
    return {
      Id: ['s', 'velmo'],
      Category: ['s', 'ApplicationStatus'],
      Status: ['s', 'Active'],
      Title: ['s', this._title || this._tooltip],
      IconName: ['s', ''],
      IconPixmap: ['a(iiay)', this._pixmaps],
      ToolTip: ['(sa(iiay)ss)', ['', [], this._tooltip, '']],
      ItemIsMenu: ['b', false],
      Menu: ['o', MENU_PATH],
    };
  }
}

function createPixmap(dataUrl: string): Pixmap {
  const { width, height, pixels } = decodePng(dataUrl);
  const argb = Buffer.alloc(pixels.length);
  for (let start = 0; start < pixels.length; start += 4)
    argb.set([pixels.readUInt8(start + 3), ...TINT], start);
  return [width, height, argb];
}
