import { createContext } from 'react';

/** Collects what the user types between a shortcut that opens a field and the moment the field exists. */
export class TypeAhead {
  private _text = '';
  private _listening: AbortController | undefined;

  /** Collects key presses, after those in `text`, until `take` is called or the user turns to something else. */
  start(text = ''): void {
    this.take();
    this._text = text;
    this._listening = new AbortController();
    const options = { capture: true, signal: this._listening.signal };
    window.addEventListener('keydown', (event) => this._handleKeyDown(event), options);
    window.addEventListener('pointerdown', () => this._stop(), options);
  }

  /** Stops collecting and returns the text, with a line break for each Enter. */
  take(): string {
    const text = this._text;
    this._text = '';
    this._listening?.abort();
    return text;
  }

  /** Stops collecting and discards the last line, unless the user has submitted it with Enter. */
  private _stop(): void {
    const text = this.take();
    this._text = text.slice(0, text.lastIndexOf('\n') + 1);
  }

  private _handleKeyDown(event: KeyboardEvent): void {
    const { key, target } = event;
    if (target instanceof HTMLTextAreaElement || target instanceof HTMLInputElement) return;
    if (key === 'Escape' || key === 'Tab') return void this._stop();
    // AltGr, which types characters, is reported as Control and Alt together.
    if (event.metaKey || event.ctrlKey !== event.altKey) return;
    if (key === 'Backspace') this._text = this._text.replace(/.$/u, '');
    else if (key === 'Enter') this._text += '\n';
    else if ([...key].length === 1) this._text += key;
    else return;
    event.preventDefault();
    event.stopImmediatePropagation();
  }
}

/** Defaults to the page's single instance, so no provider is needed. */
export const TypeAheadContext = createContext(new TypeAhead());
