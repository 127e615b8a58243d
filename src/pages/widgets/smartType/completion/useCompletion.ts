import { useLexicalComposerContext } from '@lexical/react/LexicalComposerContext';
import { clamp, isEqual, partition } from 'es-toolkit';
import {
  $getRoot,
  COMMAND_PRIORITY_LOW,
  COMMAND_PRIORITY_NORMAL,
  KEY_ARROW_DOWN_COMMAND,
  KEY_ARROW_RIGHT_COMMAND,
  KEY_ARROW_UP_COMMAND,
  KEY_ENTER_COMMAND,
  KEY_ESCAPE_COMMAND,
  KEY_TAB_COMMAND,
  mergeRegister,
  RootNode,
  SELECTION_CHANGE_COMMAND,
} from 'lexical';
import { type RefObject, useLayoutEffect, useRef, useState } from 'react';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { normalizeText } from '../../../kit/utils/normalizeText';
import { $markToken, $search, type CompletionKind } from './completionToken';

export interface Candidate {
  readonly id: string;
  readonly name: string;
  readonly color?: string | null;
}

export interface CompletionPluginProps {
  /** The owner can also open the popover without a token; it then lists all items. */
  isOpen: boolean;
  onOpenChange: (isOpen: boolean) => void;
  taskId: string;
  /** The element above which the popover is shown. */
  fromRef: RefObject<HTMLElement | null>;
}

export interface Completion<Item extends Candidate> {
  /** The text typed after the trigger, or null while there is no token. */
  readonly query: string | null;
  readonly candidates: readonly Item[];
  /** The candidate that Tab or Enter would accept. */
  readonly selected: Item | undefined;
  /** Reports the ID, removes the token from the text and focuses the editor. */
  accept(id: string): void;
}

interface CompletionOptions<Item> extends Pick<CompletionPluginProps, 'onOpenChange'> {
  items: readonly Item[];
  onAccept: (id: string) => void;
}

/** A name that is typed in full comes first, so that Enter after "#home" doesn't choose "Homework". */
function findCandidates<Item extends Candidate>(items: readonly Item[], query: string): Item[] {
  const start = normalizeText(query);
  const candidates = items.filter(({ name }) => normalizeText(name).startsWith(start));
  return partition(candidates, ({ name }) => normalizeText(name) === start).flat();
}

/**
 * Completes the name typed after a trigger character. Key handlers read the editor state rather than React
 * state, so that Enter accepts the right candidate even when typing is faster than rendering.
 */
export function useCompletion<Item extends Candidate>(
  kind: CompletionKind,
  { items, onOpenChange, onAccept }: CompletionOptions<Item>,
): Completion<Item> {
  const [editor] = useLexicalComposerContext();
  const index = useRef(0);
  /** The query that was dismissed with Escape and stays plain text. */
  const dismissedQuery = useRef<string | null>(null);
  const published = useRef<{ query: string | null; text: string }>({ query: null, text: '' });
  const [query, setQuery] = useState<string | null>(null);
  const [shownIndex, setShownIndex] = useState(0);

  const $findToken = useStableCallback(() => {
    const token = $search(kind);
    if (token?.query === dismissedQuery.current) return null;
    dismissedQuery.current = null;
    return token;
  });
  const $refresh = useStableCallback((step: number = 0) => {
    // Replacing a node during IME composition would end the composition.
    if (editor.isComposing()) return undefined;
    const token = $findToken();
    const candidates = token ? findCandidates(items, token.query) : [];
    index.current = clamp(index.current + step, 0, Math.max(candidates.length - 1, 0));
    const candidate = candidates[index.current];
    $markToken(kind, token)?.setPreview(
      candidate?.name.slice(token?.query.length) ?? '',
      candidate?.color ?? '',
    );
    setShownIndex(index.current);
    return candidate;
  });
  const $accept = useStableCallback((id: string) => {
    onAccept(id);
    $markToken(kind, $findToken())?.remove();
  });
  const $publish = useStableCallback(() => {
    const next = { query: $findToken()?.query ?? null, text: $getRoot().getTextContent() };
    // Marking a date also triggers an update, which must not close a popover that the owner opened.
    if (isEqual(next, published.current)) return;
    published.current = next;
    setQuery(next.query);
    onOpenChange(next.query !== null);
  });

  useLayoutEffect(() => {
    const whileCompleting =
      ($handle: (event: KeyboardEvent | null) => boolean) => (event: KeyboardEvent | null) => {
        const isHandled = !editor.isComposing() && $findToken() !== null && $handle(event);
        if (isHandled) event?.preventDefault();
        return isHandled;
      };
    const $acceptSelected = whileCompleting((event) => {
      const candidate = event?.key === 'Tab' && event.shiftKey ? undefined : $refresh();
      if (candidate) $accept(candidate.id);
      return candidate !== undefined;
    });
    const move = (step: number) =>
      whileCompleting(() => {
        $refresh(step);
        return true;
      });
    const $dismiss = whileCompleting(() => {
      dismissedQuery.current = $findToken()?.query ?? null;
      $refresh();
      return true;
    });
    const $followCaret = () => {
      $refresh();
      return false;
    };
    return mergeRegister(
      editor.registerNodeTransform(RootNode, () => void $refresh()),
      editor.registerCommand(SELECTION_CHANGE_COMMAND, $followCaret, COMMAND_PRIORITY_LOW),
      editor.registerUpdateListener(({ editorState }) => editorState.read($publish)),
      editor.registerCommand(KEY_ENTER_COMMAND, $acceptSelected, COMMAND_PRIORITY_NORMAL),
      editor.registerCommand(KEY_TAB_COMMAND, $acceptSelected, COMMAND_PRIORITY_LOW),
      editor.registerCommand(KEY_ARROW_RIGHT_COMMAND, $acceptSelected, COMMAND_PRIORITY_LOW),
      editor.registerCommand(KEY_ARROW_UP_COMMAND, move(-1), COMMAND_PRIORITY_LOW),
      editor.registerCommand(KEY_ARROW_DOWN_COMMAND, move(1), COMMAND_PRIORITY_LOW),
      editor.registerCommand(KEY_ESCAPE_COMMAND, $dismiss, COMMAND_PRIORITY_LOW),
    );
  }, [editor, $findToken, $refresh, $accept, $publish]);

  const candidates = findCandidates(items, query ?? '');
  return {
    query,
    candidates,
    selected: query === null ? undefined : candidates[shownIndex],
    accept(id) {
      editor.update(() => $accept(id));
      editor.focus();
      onOpenChange(false);
    },
  };
}
