import type { NativeDesktop, NativeDesktopOptions } from './NativeDesktop';

type Loader = (options: NativeDesktopOptions) => Promise<NativeDesktop>;

/** Each system's code is imported on demand, because its packages are slow to load or fail on other systems. */
const LOADERS: Partial<Record<NodeJS.Platform, Loader>> = {
  linux: async (options) => (await import('./linux/createLinuxDesktop')).createLinuxDesktop(options),
  win32: async (options) => (await import('./windows/createWindowsDesktop')).createWindowsDesktop(options),
  darwin: async (options) => (await import('./macos/createMacDesktop')).createMacDesktop(options),
};

/** Resolves to undefined if this system has no native features or they cannot be loaded. */
export async function loadNativeDesktop(options: NativeDesktopOptions): Promise<NativeDesktop | undefined> {
  try {
    return await LOADERS[process.platform]?.(options);
  } catch (error) {
    options.onUnavailable(
      `The tray and the global hotkey are not available: ${String(error).split('\n')[0]}`,
    );
    return undefined;
  }
}
