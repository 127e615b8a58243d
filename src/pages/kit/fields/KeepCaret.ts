import { Component, type RefObject } from 'react';

interface KeepCaretProps {
  field: RefObject<HTMLTextAreaElement | HTMLInputElement | null>;
  /** The field's `value` prop. */
  text: string;
}

type Selection = Parameters<HTMLInputElement['setSelectionRange']>;

/** The number of characters before the caret by which its place is recognised. */
const CONTEXT_LENGTH = 12;

/** Returns the offset in `after` that is next to the same characters as `offset` is in `before`. */
export function followOffset(before: string, after: string, offset: number): number {
  const shortest = Math.min(before.length, after.length);
  let prefix = 0;
  while (prefix < shortest && before[prefix] === after[prefix]) prefix++;
  if (offset <= prefix) return offset;
  let suffix = 0;
  while (suffix < shortest - prefix && before.at(-1 - suffix) === after.at(-1 - suffix)) suffix++;
  const fromEnd = before.length - offset;
  if (fromEnd <= suffix) return after.length - fromEnd;
  // The text changed on both sides of the caret, or under it.
  const context = before.slice(Math.max(prefix, offset - CONTEXT_LENGTH), offset);
  const found = after.indexOf(context, prefix);
  return found === -1 ? Math.min(offset, after.length - suffix) : found + context.length;
}

/**
 * Keeps the caret of a focused field in place when its text is replaced, for example by another member's edit.
 * The browser would move it to the end. This is a class because no hook runs just before the DOM changes.
 */
export class KeepCaret extends Component<KeepCaretProps> {
  override getSnapshotBeforeUpdate(): Selection | null {
    const { field, text } = this.props;
    const input = field.current;
    // After the user's own typing, the field already has the new text.
    if (!input || input !== document.activeElement || input.value === text) return null;
    const follow = (offset: number | null) => followOffset(input.value, text, offset ?? 0);
    return [follow(input.selectionStart), follow(input.selectionEnd), input.selectionDirection ?? undefined];
  }

  override componentDidUpdate(_props: KeepCaretProps, _state: unknown, selection: Selection | null): void {
    if (selection) this.props.field.current?.setSelectionRange(...selection);
  }

  override render(): null {
    return null;
  }
}
