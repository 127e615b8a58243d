/**
 * Describes the x11 package to the compiler and adds no code that runs. createClient hands a
 * Display to its callback, and the display's client then sends the requests. Results and errors
 * come back through a request's callback, while events reach listeners through the EventEmitter
 * that the client extends.
 */
declare module 'x11' {
  import type { EventEmitter } from 'node:events';

  /** Returning true marks an error as handled. Otherwise the client also emits it. */
  export type Callback<T = void> = (error: Error | null | undefined, result: T) => boolean;

  // One shape serves several kinds of event, so check which kind arrived before reading a field
  // that belongs to only one.
  export interface XEvent {
    name: string;
    wid: number;
    time: number;
    /** Of a new window. The window manager ignores such a window, for example a menu. */
    overrideRedirect: boolean;
    /** Of a property event. */
    atom: number;
    /** Of a key event. */
    keycode: number;
    /** The modifier keys and mouse buttons that were held during a key event. */
    buttons: number;
  }

  export interface Display {
    client: Client;
    screen: { root: number }[];
    min_keycode: number;
    max_keycode: number;
  }

  export interface Client extends EventEmitter {
    screenNum: number | string;
    terminate(): void;
    InternAtom(onlyIfExists: boolean, name: string, callback: Callback<number>): void;
    /**
     * Offset and length count 32-bit units, so a length of 2 returns at most 8 bytes.
     */
    GetProperty(
      shouldDelete: number,
      window: number,
      property: number,
      type: number,
      offset: number,
      length: number,
      callback: Callback<{ data: Buffer }>,
    ): void;
    ChangeProperty(
      mode: number,
      window: number,
      property: number,
      type: number,
      bitsPerValue: number,
      values: readonly number[] | Buffer,
      callback: Callback,
    ): void;
    ChangeWindowAttributes(window: number, values: { eventMask: number }, callback: Callback): void;
    AllocID(): number;
    CreateWindow(
      id: number,
      parent: number,
      x: number,
      y: number,
      width: number,
      height: number,
      borderWidth: number,
      depth: number,
      windowClass: number,
      visual: number,
      values: object,
      callback: Callback,
    ): void;
    DestroyWindow(window: number, callback: Callback): void;
    GetWindowAttributes(window: number, callback: Callback<{ mapState: number }>): void;
    GetGeometry(window: number, callback: Callback<{ xPos: number; yPos: number }>): void;
    ReparentWindow(window: number, parent: number, x: number, y: number, callback: Callback): void;
    MapWindow(window: number, callback: Callback): void;
    UnmapWindow(window: number, callback: Callback): void;
    SendEvent(
      destination: number,
      propagate: number,
      eventMask: number,
      event: object,
      callback: Callback,
    ): void;
    GetImage(
      format: number,
      window: number,
      x: number,
      y: number,
      width: number,
      height: number,
      planeMask: number,
      callback: Callback<{ data: Buffer }>,
    ): void;
    /**
     * The result has one list of keysyms for each keycode, starting at firstKeycode. Keycodes 8 to
     * 255 need a count of 255 - 8 + 1 = 248.
     */
    GetKeyboardMapping(firstKeycode: number, count: number, callback: Callback<number[][]>): void;
    /**
     * The modifiers must match exactly, and locks count too. Control (4) that should also work
     * under Caps Lock (2) and Num Lock (16) takes four grabs: 4, 6, 20 and 22.
     */
    GrabKey(
      window: number,
      ownerEvents: number,
      modifiers: number,
      keycode: number,
      pointerMode: number,
      keyboardMode: number,
      callback: Callback,
    ): void;
    /**
     * The keycode comes before the modifiers, unlike in GrabKey. Both are numbers, so the compiler
     * accepts them swapped.
     */
    UngrabKey(window: number, keycode: number, modifiers: number, callback: Callback): void;
  }

  export const eventMask: Record<'PropertyChange' | 'SubstructureNotify' | 'SubstructureRedirect', number>;

  export function createClient(
    options: { display: string | undefined; shm: false },
    callback: (error: Error | undefined, display: Display) => void,
  ): Client;
}
