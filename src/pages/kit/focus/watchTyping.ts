import { isTextField } from '../keys/isTextField';

/** Milliseconds in which a second Enter still belongs to the first one. */
const DOUBLE_ENTER_PAUSE = 400;
/** Milliseconds after which a user whose field was closed has noticed what has the focus instead. */
const NOTICE_TIME = 5000;
/** Milliseconds after a typed key in which an arrow still moves the caret, for a user who types without looking. */
const CARET_TIME = 1500;

/** Marks the text field that the user is in, until they do something that may close it. */
const TYPING_ATTRIBUTE = 'data-typing';

const MODIFIERS = ['Alt', 'AltGraph', 'CapsLock', 'Control', 'Meta', 'Shift'];
const EDITING_KEYS = ['Backspace', 'Dead', 'Delete', 'Process'];
const CARET_KEYS = ['ArrowDown', 'ArrowLeft', 'ArrowRight', 'ArrowUp', 'End', 'Home', 'PageDown', 'PageUp'];

interface TypingWatcher {
  /** Returns for how many milliseconds the focus must not move by itself. */
  getPause(): number;
  /**
   * Whether the field in which the user was typing has been closed by somebody else, for example together with its
   * card. The focus must then not move until `onEnd` is called: the next space or Enter would press whatever has it.
   */
  isInterrupted(): boolean;
}

/** Whether the user is typing in the element. If it closes now, they haven't closed it themselves. */
export function isTypingIn(element: Element | null): boolean {
  return element?.hasAttribute(TYPING_ATTRIBUTE) ?? false;
}

/** Whether the key changes the text of the focused field. */
export function isEditingKey(event: KeyboardEvent): boolean {
  const { key, altKey, ctrlKey, metaKey } = event;
  const isShortcut = (altKey || ctrlKey || metaKey) && !event.getModifierState('AltGraph');
  return !isShortcut && (key.length === 1 || EDITING_KEYS.includes(key));
}

/**
 * Observes in which text field the user types. If somebody else closes it, what the user goes on typing does nothing.
 * `onEnd` is called when they then press a key that isn't typing, such as Tab, or an arrow after a pause.
 */
export function watchTyping(signal: AbortSignal, onEnd: () => void): TypingWatcher {
  const { activeElement } = document;
  let field = isTextField(activeElement) ? activeElement : null;
  let pauseEnd = 0;
  /** When the page has moved the focus from the closed field to something else. */
  let moveTime = Number.POSITIVE_INFINITY;
  let lastTypingTime = Number.NEGATIVE_INFINITY;
  const isInterrupted = () => {
    const isClosed = field && (!field.isConnected || field.matches(':disabled, [inert] *'));
    return isTypingIn(field) && isClosed === true && performance.now() < moveTime + NOTICE_TIME;
  };

  const ignoreTyping = (event: KeyboardEvent) => {
    const { key } = event;
    if (MODIFIERS.includes(key)) return;
    const isCaretMove = CARET_KEYS.includes(key) && performance.now() < lastTypingTime + CARET_TIME;
    const isTyping = isEditingKey(event) || key === 'Enter' || isCaretMove;
    if (isTyping) lastTypingTime = performance.now();
    if (isTyping || key === 'Escape') {
      event.preventDefault();
      event.stopPropagation();
    }
    if (isTyping) return;
    // The page's other watchers must still recognise this key, and Tab may find its own way.
    setTimeout(() => {
      field?.removeAttribute(TYPING_ATTRIBUTE);
      onEnd();
    });
  };
  const handleKeyDown = (event: KeyboardEvent) => {
    const { key, target } = event;
    if (isInterrupted()) {
      ignoreTyping(event);
      return;
    }
    pauseEnd = key === 'Enter' ? performance.now() + DOUBLE_ENTER_PAUSE : 0;
    if (isTextField(target)) lastTypingTime = performance.now();
    if (!isTextField(target) || MODIFIERS.includes(key) || CARET_KEYS.includes(key)) return;
    target.toggleAttribute(TYPING_ATTRIBUTE, isEditingKey(event));
  };
  const handleHandledKey = ({ key, target, defaultPrevented }: KeyboardEvent) => {
    // Enter has only begun a new line.
    if (key === 'Enter' && !defaultPrevented && target instanceof HTMLTextAreaElement)
      target.setAttribute(TYPING_ATTRIBUTE, '');
  };
  const handleFocusIn = ({ target }: FocusEvent) => {
    if (isInterrupted() && !isTextField(target)) {
      moveTime = Math.min(moveTime, performance.now());
      return;
    }
    moveTime = Number.POSITIVE_INFINITY;
    // Escape may take the focus from a field and return it at once, before it closes the field's dialog.
    if (target === field) return;
    field?.removeAttribute(TYPING_ATTRIBUTE);
    field = isTextField(target) ? target : null;
    field?.setAttribute(TYPING_ATTRIBUTE, '');
  };
  const handlePointerDown = ({ target }: PointerEvent) => {
    if (!field?.contains(target as Node)) field?.removeAttribute(TYPING_ATTRIBUTE);
  };
  const options = { capture: true, signal };
  window.addEventListener('keydown', handleKeyDown, options);
  window.addEventListener('keydown', handleHandledKey, { signal });
  window.addEventListener('focusin', handleFocusIn, options);
  window.addEventListener('pointerdown', handlePointerDown, options);
  return { getPause: () => pauseEnd - performance.now(), isInterrupted };
}
