import { type MessagePort, parentPort, receiveMessageOnPort, workerData } from 'node:worker_threads';
import koffi from 'koffi';
import {
  type Command,
  type IconPixels,
  type MenuEntry,
  type Report,
  WM_READ_COMMANDS,
} from './messageLoopProtocol';
import * as win32 from './win32';

// The entry point of the thread that owns the tray icon and the hotkeys. It has a thread of its own because
// it blocks while it waits for messages and while a menu is open.

const WINDOW_CLASS = 'VelmoMessageWindow';

const WM_NULL = 0;
const WM_HOTKEY = 0x312;
const WM_ICON_EVENT = 0x8002;
const WM_TASKBAR_CREATED = win32.RegisterWindowMessage('TaskbarCreated');

/** By mouse message: WM_LBUTTONDOWN, WM_LBUTTONDBLCLK and WM_RBUTTONUP. A double click reports one click. */
const ICON_EVENTS: Record<number, 'click' | 'double-click' | 'right-click'> = {
  513: 'click',
  515: 'double-click',
  517: 'right-click',
};

const NIM = { ADD: 0, MODIFY: 1, DELETE: 2 };
const NIF = { MESSAGE: 1, ICON: 2, TIP: 4 };
const MIIM = { STATE: 1, ID: 2, SUBMENU: 4, STRING: 0x40, FTYPE: 0x100 };
const MFT = { RADIOCHECK: 0x200, SEPARATOR: 0x800 };
const MFS = { DISABLED: 3, CHECKED: 8 };
const TPM = { RIGHTBUTTON: 2, RETURNCMD: 0x100 };

class MessageLoop {
  private readonly _window: win32.Handle;
  private _icon: { handle: win32.Handle; tooltip: string } | undefined;

  constructor(private readonly _port: MessagePort) {
    const procedure = koffi.register(this._handleMessage.bind(this), koffi.pointer(win32.WindowProcedure));
    win32.RegisterClass({ procedure, className: WINDOW_CLASS });
    // An invisible top-level window, because a message-only window doesn't receive "TaskbarCreated".
    this._window = win32.CreateWindowEx(0, WINDOW_CLASS, 'Velmo', 0, 0, 0, 0, 0, 0, 0, 0, 0);
    if (!this._window) throw new Error('The message window could not be created');
  }

  run(): void {
    this._report({ type: 'ready', window: this._window });
    // Larger than a MSG structure, which is only passed on.
    const message = Buffer.alloc(64);
    while (win32.GetMessage(message, 0, 0, 0) > 0) win32.DispatchMessage(message);
    this._removeIcon();
    win32.DestroyWindow(this._window);
  }

  private _handleMessage(window: win32.Handle, message: number, wParam: number, lParam: number): number {
    if (message === WM_READ_COMMANDS) this._readCommands();
    else if (message === WM_HOTKEY) this._report({ type: 'hotkey', id: wParam });
    else if (message === WM_ICON_EVENT) {
      const event = ICON_EVENTS[lParam];
      if (event) this._report({ type: 'icon', event });
    }
    // Explorer has restarted and lost its icons.
    else if (message === WM_TASKBAR_CREATED) this._showIcon();
    else return win32.DefWindowProc(window, message, wParam, lParam);
    return 0;
  }

  private _readCommands(): void {
    for (let next = receiveMessageOnPort(this._port); next; next = receiveMessageOnPort(this._port)) {
      this._execute(next.message);
    }
  }

  private _execute(command: Command): void {
    switch (command.type) {
      case 'set-icon': {
        const previous = this._icon;
        this._icon = { handle: createIcon(command.icon), tooltip: command.tooltip };
        this._showIcon();
        if (previous) win32.DestroyIcon(previous.handle);
        break;
      }
      case 'remove-icon':
        this._removeIcon();
        break;
      case 'open-menu':
        this._openMenu(command.entries);
        break;
      case 'register-hotkey': {
        const { id, modifiers, key } = command;
        const isRegistered = win32.RegisterHotKey(this._window, id, modifiers, key) !== 0;
        this._report({ type: 'hotkey-registered', id, isRegistered });
        break;
      }
      case 'unregister-hotkey':
        win32.UnregisterHotKey(this._window, command.id);
        break;
      case 'stop':
        win32.EndMenu();
        win32.PostQuitMessage(0);
        break;
    }
  }

  private _showIcon(): void {
    if (this._icon && !this._notify(NIM.MODIFY)) this._notify(NIM.ADD);
  }

  private _removeIcon(): void {
    if (!this._icon) return;
    this._notify(NIM.DELETE);
    win32.DestroyIcon(this._icon.handle);
    this._icon = undefined;
  }

  private _notify(action: number): boolean {
    const data = {
      size: koffi.sizeof(win32.NotifyIconData),
      window: this._window,
      flags: NIF.MESSAGE | NIF.ICON | NIF.TIP,
      callbackMessage: WM_ICON_EVENT,
      icon: this._icon?.handle,
      tooltip: this._icon?.tooltip,
    };
    return win32.ShellNotifyIcon(action, data) !== 0;
  }

  private _openMenu(entries: MenuEntry[]): void {
    const pointer = new Int32Array(2);
    win32.GetCursorPos(pointer);
    const menu = createMenu(entries);
    // Windows only dismisses the menu on a click elsewhere if its owner is in the foreground, and only lets
    // it open a second time after the owner has received another message.
    win32.SetForegroundWindow(this._window);
    const id = win32.TrackPopupMenu(menu, TPM.RIGHTBUTTON | TPM.RETURNCMD, ...pointer, 0, this._window, 0);
    win32.PostMessage(this._window, WM_NULL, 0, 0);
    win32.DestroyMenu(menu);
    if (id) this._report({ type: 'menu-choice', id });
  }

  private _report(report: Report): void {
    this._port.postMessage(report);
  }
}

function createIcon({ size, bgra }: IconPixels): win32.Handle {
  // The mask has one bit for each pixel. It stays empty, because the alpha channel decides what is visible.
  return win32.CreateIcon(0, size, size, 1, 32, Buffer.alloc(size * size), bgra);
}

function createMenu(entries: MenuEntry[]): win32.Handle {
  const menu = win32.CreatePopupMenu();
  entries.forEach(({ id, type, label = '', isChecked, isEnabled = true, submenu }, position) => {
    const isSeparator = type === 'separator';
    win32.InsertMenuItem(menu, position, 1, {
      size: koffi.sizeof(win32.MenuItemInfo),
      mask: isSeparator ? MIIM.FTYPE : MIIM.FTYPE | MIIM.STATE | MIIM.ID | MIIM.SUBMENU | MIIM.STRING,
      type: (isSeparator ? MFT.SEPARATOR : 0) | (type === 'radio' ? MFT.RADIOCHECK : 0),
      state: (isChecked ? MFS.CHECKED : 0) | (isEnabled ? 0 : MFS.DISABLED),
      id,
      submenu: submenu ? createMenu(submenu) : 0,
      // A single ampersand would underline the next letter.
      label: label.replaceAll('&', '&&'),
    });
  });
  return menu;
}

const isStopped: Int32Array = workerData;
try {
  if (parentPort) new MessageLoop(parentPort).run();
} finally {
  Atomics.store(isStopped, 0, 1);
  Atomics.notify(isStopped, 0);
}
