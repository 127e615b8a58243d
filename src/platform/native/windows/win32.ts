/*
 * Loads three system libraries through Koffi and declares the structs and functions that the rest
 * of the Windows code calls. The libraries are loaded on import, so importing this module fails
 * where they don't exist. Declarations refer to struct types by name, so each struct must be
 * declared before the functions that use it. The functions report failure through their results,
 * as in C, and don't throw for it.
 */
import koffi from 'koffi';

// The Windows API functions that Velmo calls. Handles are declared as integers, so that they can be compared
// and passed between threads; 0 stands for NULL.

export type Handle = number;

const user32 = koffi.load('user32.dll');
const shell32 = koffi.load('shell32.dll');
const advapi32 = koffi.load('advapi32.dll');

/**
 * Windows calls the procedure long after the class was registered. Koffi therefore needs a
 * registered callback here, since a plain function passed to a call is valid only during that
 * call.
 */
export const WindowProcedure = koffi.proto(
  'intptr_t __stdcall WindowProcedure(intptr_t window, uint message, uintptr_t wParam, intptr_t lParam)',
);

// The result is not kept, because `RegisterClass` finds the struct by its name.
koffi.struct('WNDCLASSW', {
  style: 'uint',
  procedure: koffi.pointer(WindowProcedure),
  classExtra: 'int',
  windowExtra: 'int',
  instance: 'intptr_t',
  icon: 'intptr_t',
  cursor: 'intptr_t',
  background: 'intptr_t',
  menuName: 'str16',
  className: 'str16',
});

export const NotifyIconData = koffi.struct('NOTIFYICONDATAW', {
  size: 'uint32',
  window: 'intptr_t',
  id: 'uint',
  flags: 'uint',
  callbackMessage: 'uint',
  icon: 'intptr_t',
  tooltip: koffi.array('char16_t', 128, 'String'),
  // The fields for balloon messages, which are not used.
  reserved: koffi.array('uint8', 664),
  balloonIcon: 'intptr_t',
});

/**
 * Windows reads only the fields whose bits are set in `mask`, and expects the struct's byte size
 * in `size`.
 */
export const MenuItemInfo = koffi.struct('MENUITEMINFOW', {
  size: 'uint',
  mask: 'uint',
  type: 'uint',
  state: 'uint',
  id: 'uint',
  submenu: 'intptr_t',
  checkedBitmap: 'intptr_t',
  uncheckedBitmap: 'intptr_t',
  itemData: 'uintptr_t',
  label: 'str16',
  labelLength: 'uint',
  bitmap: 'intptr_t',
});

/**
 * Builds a C prototype for Koffi: `DestroyWindow` becomes "int __stdcall DestroyWindow(intptr_t)".
 * Names that end in W are the UTF-16 variants, which match the str16 parameters.
 */
const bind = (library: typeof user32, name: string, result: string, ...parameters: string[]) =>
  library.func(`${result} __stdcall ${name}(${parameters.join(', ')})`);

const H = 'intptr_t';

export const RegisterClass = bind(user32, 'RegisterClassW', 'uint16', 'const WNDCLASSW *');
export const CreateWindowEx = user32.func(
  `${H} __stdcall CreateWindowExW(uint32, str16, str16, uint32, int, int, int, int, ${H}, ${H}, ${H}, ${H})`,
);
export const DestroyWindow = bind(user32, 'DestroyWindow', 'int', H);
export const DefWindowProc = bind(user32, 'DefWindowProcW', H, H, 'uint', 'uintptr_t', H);
export const RegisterWindowMessage = bind(user32, 'RegisterWindowMessageW', 'uint', 'str16');
/**
 * The result is 0 for WM_QUIT and -1 for an error, so a loop that only tests for a non-zero result
 * would go on after an error.
 */
export const GetMessage = bind(user32, 'GetMessageW', 'int', 'void *', H, 'uint', 'uint');
export const DispatchMessage = bind(user32, 'DispatchMessageW', H, 'void *');
/**
 * Only queues the message and returns at once, so other threads can use it to wake a message loop.
 */
export const PostMessage = bind(user32, 'PostMessageW', 'int', H, 'uint', 'uintptr_t', H);
export const PostQuitMessage = bind(user32, 'PostQuitMessage', 'void', 'int');

/**
 * A hotkey belongs to the thread that registers it, and only that thread can unregister it.
 */
export const RegisterHotKey = bind(user32, 'RegisterHotKey', 'int', H, 'int', 'uint', 'uint');
export const UnregisterHotKey = bind(user32, 'UnregisterHotKey', 'int', H, 'int');
/**
 * The result must be signed: -1 means that the layout has no such character, and as an unsigned
 * number it would be 65535, which `toHotkey` would take for a key.
 */
export const VkKeyScan = bind(user32, 'VkKeyScanW', 'int16', 'uint16');

export const ShellNotifyIcon = bind(shell32, 'Shell_NotifyIconW', 'int', 'uint32', 'const NOTIFYICONDATAW *');
export const CreateIcon = user32.func(
  `${H} __stdcall CreateIcon(${H}, int, int, uint8, uint8, const void *mask, const void *pixels)`,
);
export const DestroyIcon = bind(user32, 'DestroyIcon', 'int', H);
export const GetCursorPos = bind(user32, 'GetCursorPos', 'int', 'void *');
export const CreatePopupMenu = bind(user32, 'CreatePopupMenu', H);
export const InsertMenuItem = bind(user32, 'InsertMenuItemW', 'int', H, 'uint', 'int', 'MENUITEMINFOW *');
/**
 * With TPM_RETURNCMD, the result is the id of the chosen item, or 0 if there was no choice.
 */
export const TrackPopupMenu = bind(user32, 'TrackPopupMenu', 'int', H, 'uint', 'int', 'int', 'int', H, H);
export const EndMenu = bind(user32, 'EndMenu', 'int');
/**
 * Also destroys the submenus that are attached to the menu.
 */
export const DestroyMenu = bind(user32, 'DestroyMenu', 'int', H);

export const FindWindowEx = bind(user32, 'FindWindowExW', H, H, H, 'str16', 'str16');
export const GetWindow = bind(user32, 'GetWindow', H, H, 'uint');
export const GetWindowThreadProcessId = bind(user32, 'GetWindowThreadProcessId', 'uint32', H, 'void *');
export const IsWindow = bind(user32, 'IsWindow', 'int', H);
export const IsWindowVisible = bind(user32, 'IsWindowVisible', 'int', H);
export const IsIconic = bind(user32, 'IsIconic', 'int', H);
export const ShowWindow = bind(user32, 'ShowWindow', 'int', H, 'int');
export const SetForegroundWindow = bind(user32, 'SetForegroundWindow', 'int', H);
/**
 * 32 bits are enough for window styles, but not for pointers in a 64-bit process.
 */
export const GetWindowLong = bind(user32, 'GetWindowLongW', 'int32', H, 'int');
export const SetWindowLong = bind(user32, 'SetWindowLongW', 'int32', H, 'int', 'int32');
export const SetWindowPos = bind(user32, 'SetWindowPos', 'int', H, H, 'int', 'int', 'int', 'int', 'uint');

/**
 * `size` is read as the capacity of `data` and overwritten with the length of the value.
 */
export const RegGetValue = advapi32.func(
  `int32 __stdcall RegGetValueW(${H}, str16, str16, uint32, void *type, void *data, void *size)`,
);
export const RegSetKeyValue = advapi32.func(
  `int32 __stdcall RegSetKeyValueW(${H}, str16, str16, uint32, const void *data, uint32 size)`,
);
export const RegDeleteKeyValue = bind(advapi32, 'RegDeleteKeyValueW', 'int32', H, 'str16', 'str16');
