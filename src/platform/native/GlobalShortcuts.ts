import { logError } from '../../base/logError';
import type { DesktopShell } from '../DesktopShell';
import type { NativeShortcuts } from './NativeDesktop';

type Shortcuts = DesktopShell['shortcuts'];

/**
 * Registers each shortcut with the system and with the application's own windows. The system swallows the
 * keys that it has accepted, so the windows only see the others.
 */
export class GlobalShortcuts implements Shortcuts {
  /** Changes run one after another, so that `unregister` cannot overtake its `register`. */
  private _lastChange: Promise<unknown> = Promise.resolve();

  constructor(
    private readonly _inWindows: Shortcuts,
    private readonly _native: Promise<NativeShortcuts | undefined>,
  ) {}

  register(accelerator: string, onPress: () => void): boolean {
    if (!this._inWindows.register(accelerator, onPress)) return false;
    this._change(async (native) => {
      if (await native.register(accelerator, onPress)) return;
      console.log(
        `The hotkey ${accelerator} is not available outside Velmo: another program may be using it.`,
      );
    });
    return true;
  }

  unregister(accelerator: string): void {
    this._inWindows.unregister(accelerator);
    this._change((native) => native.unregister(accelerator));
  }

  private _change(run: (native: NativeShortcuts) => unknown): void {
    this._lastChange = this._lastChange
      .then(() => this._native)
      .then((native) => native && run(native))
      .catch(logError.bound('GlobalShortcuts'));
  }
}
