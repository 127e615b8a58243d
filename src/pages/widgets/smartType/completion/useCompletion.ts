import { useLexicalComposerContext } from '@lexical/react/LexicalComposerContext';
import { clamp, isEqual } from 'es-toolkit';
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
import { $markToken, $search, type CompletionKind } from './completionToken';

export interface Candidate {
  readonly id: string;
  readonly name: string;
  readonly color?: string | null;
}

export interface CompletionPluginProps {
  /** The owner may open the popover too; then it offers everything. */
  isOpen: boolean;
  onOpenChange: (isOpen: boolean) => void;
  taskId: string;
  /** What the popover stands above. */
  fromRef: RefObject<HTMLElement | null>;
}

export interface Completion<Item extends Candidate> {
  /** What is typed after the trigger; null while there is no token. */
  readonly query: string | null;
  readonly candidates: readonly Item[];
  /** What Tab or Enter would accept. */
  readonly selected: Item | undefined;
  /** Reports the id, takes the token out of the text and gives the editor the focus. */
  accept(id: string): void;
}

interface CompletionOptions<Item> extends Pick<CompletionPluginProps, 'onOpenChange'> {
  items: readonly Item[];
  onAccept: (id: string) => void;
}

function findCandidates<Item extends Candidate>(items: readonly Item[], query: string): Item[] {
  const start = query.toLocaleLowerCase();
  return items.filter(({ name }) => name.toLocaleLowerCase().startsWith(start));
}

/**
 * Completes the name that is typed after a trigger. Keys are answered from the document itself, not from what was last
 * drawn: the fastest typist accepts what the letters so far mean.
 */
export function useCompletion<Item extends Candidate>(
  kind: CompletionKind,
  { items, onOpenChange, onAccept }: CompletionOptions<Item>,
): Completion<Item> {
  const [editor] = useLexicalComposerContext();
  const index = useRef(0);
  /** What Escape has left as plain text. */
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
    // Another node under an open composition would end it.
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
    // Marking a date is an update too, and must not close what the owner has opened.
    if (isEqual(next, published.current)) return;
    published.current = next;
    setQuery(next.query);
    onOpenChange(next.query !== null);
  });

  useLayoutEffect(() => {
    const whileLive =
      ($handle: (event: KeyboardEvent | null) => boolean) => (event: KeyboardEvent | null) => {
        const isTaken = !editor.isComposing() && $findToken() !== null && $handle(event);
        if (isTaken) event?.preventDefault();
        return isTaken;
      };
    const $acceptSelected = whileLive((event) => {
      const candidate = event?.key === 'Tab' && event.shiftKey ? undefined : $refresh();
      if (candidate) $accept(candidate.id);
      return candidate !== undefined;
    });
    const move = (step: number) =>
      whileLive(() => {
        $refresh(step);
        return true;
      });
    const $dismiss = whileLive(() => {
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
