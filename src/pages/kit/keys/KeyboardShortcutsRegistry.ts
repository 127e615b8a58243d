import { Cleanup } from '../../../base/Cleanup';
import { getShortcutCombinationFromEvent } from './getShortcutCombinationFromEvent';
import { isShortcutTargetEditable } from './isShortcutTargetEditable';
import {
  areCombinationsEqual,
  canCombinationBecome,
  joinCombinations,
  type KeyboardShortcutCombination,
  NULL_KEYBOARD_SHORTCUT,
} from './KeyboardShortcutCombination';
import type { KeyboardShortcutEntry } from './KeyboardShortcutEntry';
import { KeyboardShortcutModifier } from './KeyboardShortcutModifier';
import { type ActiveShortcut, type ShortcutScope, ShortcutScopeTree } from './ShortcutScopeTree';

/** Scope components register with this: either the page's registry or an enclosing scope's wrapper of it. */
export interface KeyboardShortcutsRegistrar {
  createId(): number;
  register(path: readonly number[], scope: ShortcutScope): void;
  unregister(id: number): void;
  registerShortcuts(
    id: number,
    shortcuts: readonly KeyboardShortcutEntry[],
    preventDefaultShortcuts?: readonly KeyboardShortcutCombination[],
  ): void;
  unregisterShortcuts(id: number): void;
}

/** The keys that are currently held together, and the shortcuts that further keys could complete. */
interface Chord {
  target: EventTarget | null;
  pressed: KeyboardShortcutCombination;
  candidates: readonly ActiveShortcut[];
}

/** The chord when no key is held. This object must never be mutated. */
const NO_CHORD: Readonly<Chord> = { target: null, pressed: NULL_KEYBOARD_SHORTCUT, candidates: [] };

/** Listens to a page's key events and calls the handler of the shortcut that the held keys match. */
export class KeyboardShortcutsRegistry implements KeyboardShortcutsRegistrar {
  static create(page: Window): KeyboardShortcutsRegistry {
    const registry = new KeyboardShortcutsRegistry();
    const { signal } = registry._cleanup;
    page.addEventListener('keydown', (event) => registry._handleKeyDown(event), { signal });
    page.addEventListener('keyup', (event) => registry._handleKeyUp(event), { signal });
    // After a shortcut switches windows, the keyup events go to the other window.
    page.addEventListener('blur', () => registry._endChord(), { signal });
    return registry;
  }

  private readonly _cleanup = new Cleanup();
  private readonly _scopes = new ShortcutScopeTree();
  private _chord = NO_CHORD;
  private _lastId = 0;

  createId(): number {
    return ++this._lastId;
  }

  register(path: readonly number[], scope: ShortcutScope): void {
    this._scopes.add(path, scope);
  }

  unregister(id: number): void {
    this._scopes.remove(id);
  }

  registerShortcuts(
    id: number,
    shortcuts: readonly KeyboardShortcutEntry[],
    preventDefaultShortcuts?: readonly KeyboardShortcutCombination[],
  ): void {
    this._scopes.setShortcuts(id, shortcuts, preventDefaultShortcuts);
  }

  unregisterShortcuts(id: number): void {
    this._scopes.clearShortcuts(id);
  }

  destroy(): void {
    this._cleanup.run();
    this._scopes.clear();
    this._endChord();
  }

  private _handleKeyDown(event: KeyboardEvent): void {
    // Autofilling a saved password dispatches a "keydown" that is not a KeyboardEvent.
    if (!(event instanceof KeyboardEvent)) return;
    if (event.defaultPrevented || event.repeat || event.isComposing) return;
    const combination = getShortcutCombinationFromEvent(event);
    const { preventDefaults } = this._scopes.active;
    if (preventDefaults.some((other) => areCombinationsEqual(other, combination))) event.preventDefault();

    if (isStaleCommandChord(this._chord)) this._endChord();
    if (canCombinationBecome(combination, this._chord.pressed)) return;
    if (this._chord === NO_CHORD || this._chord.target !== event.target) {
      this._chord = this._startChord(event.target, combination);
    }
    for (const candidate of pressKeys(this._chord, combination)) {
      if (!this._fire(candidate)) continue;
      event.preventDefault();
      this._endChord();
      return;
    }
  }

  private _handleKeyUp(event: KeyboardEvent): void {
    if (!event.defaultPrevented) this._endChord();
  }

  private _startChord(target: EventTarget | null, combination: KeyboardShortcutCombination): Chord {
    const candidates = this._scopes.active.entries.filter(({ entry }) =>
      canCombinationBecome(combination, entry[0]),
    );
    return { target, pressed: NULL_KEYBOARD_SHORTCUT, candidates };
  }

  private _endChord(): void {
    this._chord = NO_CHORD;
  }

  private _fire({ scope, entry: [, handler] }: ActiveShortcut): boolean {
    const { target, pressed } = this._chord;
    if (scope.type === 'scoped' && !(target instanceof Node && scope.element?.contains(target))) return false;
    return handler({ isInEditable: isShortcutTargetEditable(target, pressed.keys) }) !== 'not-handled';
  }
}

/** macOS fires no keyup for keys pressed with Command, so they would otherwise count as held forever. */
function isStaleCommandChord({ pressed, candidates }: Chord): boolean {
  const hasCommand = (pressed.modifiers & KeyboardShortcutModifier.META) !== 0;
  return hasCommand && pressed.keys.size > 0 && candidates.length === 0;
}

/** Adds keys to the chord. Returns the shortcuts that now match exactly and removes them as candidates. */
function pressKeys(chord: Chord, combination: KeyboardShortcutCombination): ActiveShortcut[] {
  const pressed = joinCombinations(chord.pressed, combination);
  const possible = chord.candidates.filter(({ entry }) => canCombinationBecome(pressed, entry[0]));
  const isComplete = ({ entry }: ActiveShortcut) => areCombinationsEqual(pressed, entry[0]);
  chord.pressed = pressed;
  chord.candidates = possible.filter((candidate) => !isComplete(candidate));
  return possible.filter(isComplete);
}
