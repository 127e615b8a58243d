import { existsSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import type { Unsubscribe } from '../DesktopShell';
import { EventListeners } from '../EventListeners';
import type { PageDisplaySettings } from './page/PageMessage';

export interface DisplaySettingsState extends PageDisplaySettings {
  /** Whether the application kept its first window hidden on the last launch. */
  startsHidden: boolean;
}

const DEFAULT_STATE: DisplaySettingsState = {
  prefersDark: false,
  display: { x: 0, y: 0, width: 1920, height: 1080 },
  workArea: { x: 0, y: 0, width: 1920, height: 1080 },
  startsHidden: false,
};

function isRectangle({ x, y, width, height }: DisplaySettingsState['display']): boolean {
  return [x, y, width, height].every(Number.isFinite);
}

/**
 * The display geometry and the system theme. Only a page can read these, so the previous run's values are
 * used until one loads.
 */
export class DisplaySettings {
  static create(path: string): DisplaySettings {
    try {
      const state = { ...DEFAULT_STATE, ...JSON.parse(readFileSync(path, 'utf8')) };
      if (isRectangle(state.display) && isRectangle(state.workArea)) return new DisplaySettings(path, state);
    } catch {
      // The file is missing or corrupt. The first page will report the real values.
    }
    if (existsSync(path)) {
      rmSync(path, { force: true, recursive: true });
      console.log(`${path} was damaged and has been removed. It only remembers the size of the display.`);
    }
    return new DisplaySettings(path, DEFAULT_STATE);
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
      // The file is only a cache. Without it, the next launch uses the defaults.
    }
    if (state.prefersDark !== previous.prefersDark) this._events.emit('theme-change');
  }

  onThemeChange(listener: () => void): Unsubscribe {
    return this._events.on('theme-change', listener);
  }
}
