import { readFileSync, writeFileSync } from 'node:fs';
import type { Rectangle, Release } from '../DesktopShell';
import { EventListeners } from '../EventListeners';

export interface SurroundingsState {
  prefersDark: boolean;
  display: Rectangle;
  workArea: Rectangle;
  /** The application kept its first window hidden. */
  startsHidden: boolean;
}

const UNKNOWN: SurroundingsState = {
  prefersDark: false,
  display: { x: 0, y: 0, width: 1920, height: 1080 },
  workArea: { x: 0, y: 0, width: 1920, height: 1080 },
  startsHidden: false,
};

/** The user's displays and theme. Only pages see them, so until the first is there the last start's hold. */
export class Surroundings {
  static create(path: string): Surroundings {
    try {
      return new Surroundings(path, { ...UNKNOWN, ...JSON.parse(readFileSync(path, 'utf8')) });
    } catch {
      // The first start, or a damaged file: the first page tells.
      return new Surroundings(path, UNKNOWN);
    }
  }

  private readonly _events = new EventListeners();

  constructor(
    private readonly _path: string,
    private _state: SurroundingsState,
  ) {}

  get state(): SurroundingsState {
    return this._state;
  }

  update(changes: Partial<SurroundingsState>): void {
    const earlier = this._state;
    const state = { ...earlier, ...changes };
    if (JSON.stringify(state) === JSON.stringify(earlier)) return;
    this._state = state;
    try {
      writeFileSync(this._path, JSON.stringify(state));
    } catch {
      // The next start begins with a guess, as the first one did.
    }
    if (state.prefersDark !== earlier.prefersDark) this._events.emit('theme-change');
  }

  onThemeChange(listener: () => void): Release {
    return this._events.on('theme-change', listener);
  }
}
