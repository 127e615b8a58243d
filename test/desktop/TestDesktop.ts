import { type ChildProcess, execFile, spawn } from 'node:child_process';
import { once } from 'node:events';
import { existsSync, mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import type { Readable } from 'node:stream';
import { setTimeout as wait } from 'node:timers/promises';
import { promisify } from 'node:util';
import { TINT } from '../../src/platform/native/linux/dbus/BusTray';
import { XConnection } from '../../src/platform/native/linux/x11/XConnection';

const SCREEN = { width: 1440, height: 900 };
/** The panel holds nothing but the tray, so the first icon is in the screen's top left corner. */
const TRAY_ICON = { x: 16, y: 16 };
/** In milliseconds. It only catches a desktop that hangs. */
const TIMEOUT = 60_000;
/** In milliseconds. If a menu took longer, the next click would close it again. */
const CLICK_TIMEOUT = 15_000;
/** How long a program may take to exit by itself, in milliseconds. */
const EXIT_TIMEOUT = 5000;
const Z_PIXMAP = 2;
const ALL_PLANES = 0xffff_ffff;

const PANEL_SETTINGS = `<?xml version="1.0" encoding="UTF-8"?>
<channel name="xfce4-panel" version="1.0">
  <property name="configver" type="int" value="2"/>
  <property name="panels" type="array">
    <value type="int" value="1"/>
    <property name="panel-1" type="empty">
      <property name="position" type="string" value="p=6;x=0;y=0"/>
      <property name="position-locked" type="bool" value="true"/>
      <property name="length" type="uint" value="100"/>
      <property name="size" type="uint" value="32"/>
      <property name="plugin-ids" type="array"><value type="int" value="1"/></property>
    </property>
  </property>
  <property name="plugins" type="empty"><property name="plugin-1" type="string" value="systray"/></property>
</channel>`;

/** `dunstctl context` lists the buttons on the input of "dmenu" and presses the one that it prints. */
const createDaemonSettings = (folder: string) => `[global]
dmenu = /bin/sh ${folder}/choose-button
markup = full
width = 400
[urgency_normal]
timeout = 0`;

/** The bus can start the panel's settings service, but none of the other services that are installed. */
const SETTINGS_SERVICE = 'org.xfce.Xfconf.service';
const createBusSettings = (folder: string) => `<busconfig>
  <type>session</type>
  <listen>unix:path=${folder}/bus</listen>
  <servicedir>${folder}/services</servicedir>
  <policy context="default"><allow send_destination="*"/><allow receive_sender="*"/><allow own="*"/></policy>
</busconfig>`;

export interface DesktopWindow {
  id: string;
  title: string;
  windowClass: string;
  bounds: { x: number; y: number; width: number; height: number };
}

/** A Linux desktop on a display, a session bus and a home folder of its own, operated as a user would. */
export class TestDesktop {
  /** Starts the display, the bus and the window manager. */
  static async create(): Promise<TestDesktop> {
    const desktop = new TestDesktop(mkdtempSync(join(tmpdir(), 'velmo-desktop-')));
    try {
      await desktop._start();
    } catch (error) {
      await desktop.destroy();
      throw error;
    }
    return desktop;
  }

  /** The variables that put a program on this desktop and keep it away from the developer's. */
  readonly environment: Record<string, string>;

  private readonly _processes: ChildProcess[] = [];

  constructor(readonly home: string) {
    this.environment = {
      HOME: home,
      XDG_CONFIG_HOME: join(home, '.config'),
      XDG_CACHE_HOME: join(home, '.cache'),
      XDG_DATA_HOME: join(home, '.local/share'),
      XDG_RUNTIME_DIR: home,
      XDG_SESSION_TYPE: 'x11',
      XDG_CURRENT_DESKTOP: '',
      WAYLAND_DISPLAY: '',
      SESSION_MANAGER: '',
      GDK_BACKEND: 'x11',
      GDK_SCALE: '1',
      NO_AT_BRIDGE: '1',
      LC_ALL: 'C.UTF-8',
      DBUS_SESSION_BUS_ADDRESS: `unix:path=${join(home, 'bus')}`,
    };
  }

  /** Resolves to a function that stops the panel. */
  async startPanel(): Promise<() => Promise<void>> {
    this._write('.config/xfce4/xfconf/xfce-perchannel-xml/xfce4-panel.xml', PANEL_SETTINGS);
    const panel = this.spawn('xfce4-panel', '--disable-wm-check');
    await this._waitForName('org.kde.StatusNotifierWatcher');
    return () => stop(panel);
  }

  async startNotificationDaemon(): Promise<void> {
    this.spawn('dunst', '-conf', this._write('dunstrc', createDaemonSettings(this.home)));
    await this._waitForName('org.freedesktop.Notifications');
  }

  /** Opens a terminal and gives it the focus. */
  async startTerminal(): Promise<DesktopWindow> {
    this.spawn('xterm', '-title', 'Terminal', '-e', 'cat');
    const terminal = await this.waitForWindow('Terminal');
    await this.activate(terminal);
    return terminal;
  }

  /** Starts a program that is stopped together with the desktop. */
  spawn(program: string, ...parameters: string[]): ChildProcess {
    const env = { ...process.env, ...this.environment };
    // In a process group of its own, so that its children can be stopped as well.
    const child = spawn(program, parameters, { env, stdio: ['ignore', 'pipe', 'ignore'], detached: true });
    child.stdout?.resume();
    this._processes.push(child);
    return child;
  }

  async run(program: string, ...parameters: string[]): Promise<string> {
    const env = { ...process.env, ...this.environment };
    return (await promisify(execFile)(program, parameters, { env, timeout: TIMEOUT })).stdout.trim();
  }

  /** The windows that a taskbar would show, including minimised ones. */
  async listWindows(): Promise<DesktopWindow[]> {
    // The command fails if a window closes while it runs, or if there has never been one.
    const lines = await this.waitFor('the window list', () =>
      this.run('wmctrl', '-lGx').catch(() => undefined),
    );
    return lines.split('\n').flatMap((line) => {
      const [id = '', , x, y, width, height, windowClass = '', , ...title] = line.split(/\s+/);
      const bounds = { x: Number(x), y: Number(y), width: Number(width), height: Number(height) };
      return id && !windowClass.includes('xfce4-panel')
        ? { id, windowClass, bounds, title: title.join(' ') }
        : [];
    });
  }

  waitForWindow(title: string): Promise<DesktopWindow> {
    return this.waitFor(`the window "${title}"`, async () =>
      (await this.listWindows()).find((window) => window.title === title),
    );
  }

  async getActiveWindow(): Promise<DesktopWindow | undefined> {
    const activeId = Number((await this.run('xprop', '-root', '_NET_ACTIVE_WINDOW')).split(' ').at(-1));
    return (await this.listWindows()).find(({ id }) => Number(id) === activeId);
  }

  async activate({ id, title }: DesktopWindow): Promise<void> {
    await this.run('wmctrl', '-ia', id);
    await this.waitFor(
      `the focus of "${title}"`,
      async () => (await this.getActiveWindow())?.id === id || undefined,
    );
  }

  /** Clicks the window's close button. */
  async close({ id }: DesktopWindow): Promise<void> {
    await this.run('wmctrl', '-ic', id);
  }

  readProperty({ id }: DesktopWindow, name: string): Promise<string> {
    return this.run('xprop', '-id', id, name);
  }

  async press(...keys: string[]): Promise<void> {
    await this.run('xdotool', 'key', ...keys);
  }

  async type(text: string): Promise<void> {
    await this.run('xdotool', 'type', text);
  }

  async clickTray(button: 'left' | 'right'): Promise<void> {
    const { x, y } = TRAY_ICON;
    await this.run('xdotool', 'mousemove', String(x), String(y), 'click', button === 'left' ? '1' : '3');
  }

  /** Resolves once the panel has drawn Velmo's icon. Before that, a click would reach the panel itself. */
  async waitForTrayIcon(): Promise<void> {
    const area = { x: 0, y: 0, width: 2 * TRAY_ICON.x, height: 2 * TRAY_ICON.y };
    const color = Buffer.from(TINT).reverse();
    await this.waitFor(
      'the tray icon',
      async () => (await this.readPixels(area)).includes(color) || undefined,
    );
  }

  /** Reads a part of the screen. Each pixel consists of blue, green, red and an unused byte. */
  async readPixels({ x, y, width, height }: DesktopWindow['bounds']): Promise<Buffer> {
    const connection = await XConnection.connect(this.environment.DISPLAY);
    try {
      const { data } = await connection.request<{ data: Buffer }>((client, done) =>
        client.GetImage(Z_PIXMAP, connection.root, x, y, width, height, ALL_PLANES, done),
      );
      return data;
    } finally {
      connection.destroy();
    }
  }

  /** Opens the tray icon's menu and presses keys in it. Those that lead to a submenu must begin with Home or End. */
  async chooseInTrayMenu(...keys: string[]): Promise<void> {
    await this.waitForTrayIcon();
    const submenuKeys = keys.slice(0, keys.indexOf('Right') + 1);
    const attempt = async () => {
      // The panel reads the menu separately from the icon, and a click before that is lost.
      await this.clickTray('right');
      await this._waitForMenus(1, CLICK_TIMEOUT);
      // A key that arrives before the menu has the keyboard is lost.
      for (const key of submenuKeys) await this.press(key);
      if (submenuKeys.length > 0) await this._waitForMenus(2, CLICK_TIMEOUT);
      return true;
    };
    await this.waitFor('the tray menu', () => attempt().catch(() => this._closeMenus()), 3 * TIMEOUT);
    for (const key of keys.slice(submenuKeys.length)) await this.press(key);
  }

  async countNotifications(): Promise<number> {
    return Number(await this.run('dunstctl', 'count', 'displayed'));
  }

  async clickNotification(): Promise<void> {
    await this.run('dunstctl', 'action', '0');
  }

  async pressNotificationButton(label: string): Promise<void> {
    this._write('choose-button', `grep -F '${label}'`);
    await this.run('dunstctl', 'context');
  }

  /** Polls until `find` returns something. */
  async waitFor<T>(subject: string, find: () => Promise<T | undefined>, timeout = TIMEOUT): Promise<T> {
    for (const deadline = performance.now() + timeout; performance.now() < deadline; await wait(25)) {
      const found = await find();
      if (found !== undefined) return found;
    }
    throw new Error(`Timed out waiting for ${subject}`);
  }

  async destroy(): Promise<void> {
    for (const child of this._processes.reverse()) await stop(child);
    rmSync(this.home, { recursive: true, force: true, maxRetries: 5 });
  }

  private async _start(): Promise<void> {
    const { width, height } = SCREEN;
    // The server picks a free display and prints its number once it accepts connections.
    const server = this.spawn('Xvfb', '-displayfd', '1', '-noreset', '-screen', '0', `${width}x${height}x24`);
    this.environment.DISPLAY = `:${await readLine(server)}`;
    this._write(
      `services/${SETTINGS_SERVICE}`,
      readFileSync(`/usr/share/dbus-1/services/${SETTINGS_SERVICE}`, 'utf8'),
    );
    const settings = this._write('bus.conf', createBusSettings(this.home));
    await readLine(this.spawn('dbus-daemon', '--nofork', '--print-address', '--config-file', settings));
    const isReady = join(this.home, 'openbox-is-ready');
    this.spawn('openbox', '--startup', `touch ${isReady}`);
    await this.waitFor('the window manager', async () => existsSync(isReady) || undefined);
  }

  /** Waits until the panel shows this many menus, each inside the one before. */
  /** A menu that was opened too early can stay without its submenu. A click outside closes it. */
  private async _closeMenus(): Promise<undefined> {
    if ((await this._countMenus()) === 0) return;
    await this.clickTray('left');
    await this._waitForMenus(0);
  }

  private _waitForMenus(count: number, timeout?: number): Promise<true> {
    const isShown = async () => (await this._countMenus()) === count || undefined;
    return this.waitFor('the menu', isShown, timeout);
  }

  private async _countMenus(): Promise<number> {
    // Both commands fail if there is no such window, or no longer.
    const ids = await this.run('xdotool', 'search', '--onlyvisible', '--class', 'wrapper').catch(() => '');
    const getType = (id: string) => this.run('xprop', '-id', id, '_NET_WM_WINDOW_TYPE').catch(() => '');
    const types = await Promise.all(ids.split('\n').filter(Boolean).map(getType));
    return types.filter((type) => type.includes('_MENU')).length;
  }

  private async _waitForName(name: string): Promise<void> {
    await this.run('gdbus', 'wait', '--session', name);
  }

  private _write(name: string, text: string): string {
    const path = join(this.home, name);
    mkdirSync(dirname(path), { recursive: true });
    writeFileSync(path, text);
    return path;
  }
}

async function readLine(child: ChildProcess): Promise<string> {
  const [data] = await Promise.race([once(child.stdout as Readable, 'data'), once(child, 'exit')]);
  if (!Buffer.isBuffer(data)) throw new Error(`${child.spawnfile} did not start`);
  return data.toString().trim();
}

async function stop(child: ChildProcess): Promise<void> {
  if (!child.pid || child.exitCode !== null || child.signalCode !== null) return;
  const group = -child.pid;
  const exited = once(child, 'exit');
  process.kill(group);
  // The panel can wait for a program that has already stopped.
  const timer = setTimeout(() => process.kill(group, 'SIGKILL'), EXIT_TIMEOUT);
  await exited;
  clearTimeout(timer);
}
