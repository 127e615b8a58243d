import { readFileSync, writeFileSync } from 'node:fs';
import type { Rectangle, Unsubscribe } from '../DesktopShell';
import { EventListeners } from '../EventListeners';

export interface DisplaySettingsState {
  prefersDark: boolean;
  display: Rectangle;
  workArea: Rectangle;
  /** The application kept its first window hidden. */
  startsHidden: boolean;
}

const DEFAULT_STATE: DisplaySettingsState = {
  prefersDark: false,
  display: { x: 0, y: 0, width: 1920, height: 1080 },
  workArea: { x: 0, y: 0, width: 1920, height: 1080 },
  startsHidden: false,
};

/** The user's displays and theme. Only pages see them, so until the first is there the last start's hold. */
export class DisplaySettings {
  static create(path: string): DisplaySettings {
    try {
      return new DisplaySettings(path, { ...DEFAULT_STATE, ...JSON.parse(readFileSync(path, 'utf8')) });
    } catch {
      // The first start, or a damaged file: the first page tells.
      return new DisplaySettings(path, DEFAULT_STATE);
    }
  }

  private readonly _events = new EventListeners();

  constructor(
    private readonly _path: string,
    private _state: DisplaySettingsState,
  ) {}

  get state(): DisplaySettingsState {
    return this._state;
  }

  update(changes: Partial<DisplaySettingsState>): void {
    const previous = this._state;
    const state = { ...previous, ...changes };
    if (JSON.stringify(state) === JSON.stringify(previous)) return;
    this._state = state;
    try {
      writeFileSync(this._path, JSON.stringify(state));
    } catch {
      // The next start begins with a guess, as the first one did.
    }
    if (state.prefersDark !== previous.prefersDark) this._events.emit('theme-change');
  }

  onThemeChange(listener: () => void): Unsubscribe {
    return this._events.on('theme-change', listener);
  }
}
