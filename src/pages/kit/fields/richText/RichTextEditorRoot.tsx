import { type InitialConfigType, LexicalComposer } from '@lexical/react/LexicalComposer';
import { useLexicalComposerContext } from '@lexical/react/LexicalComposerContext';
import {
  $createParagraphNode,
  $getRoot,
  $isElementNode,
  $isTextNode,
  type LexicalEditor,
  type RootNode,
  SKIP_DOM_SELECTION_TAG,
} from 'lexical';
import { type ReactNode, type RefObject, useEffect, useMemo, useRef } from 'react';
import { usePendingWrite } from '../../hooks/usePendingWrite';
import { useStableCallback } from '../../hooks/useStableCallback';
import { DEFER_COMMIT_DEBOUNCE, DEFER_COMMIT_MAX_WAIT } from '../useDeferUpdate';
import { LinkTextNode } from './LinkTextNode';
import { MentionNode } from './MentionNode';
import { RichTextEditorContext } from './RichTextEditorContext';

export interface RichTextDraft {
  /**
   * What was last in the editor, as the editor's JSON, or null if it was empty or has been submitted. It is written
   * while the user types and when the editor unmounts or the page closes.
   */
  content: string | null;
}

export interface RichTextEditorRootProps {
  /**
   * `content` can only be read synchronously during the call. `clear` removes the submitted content at any
   * later time, and keeps what the user has added to it since.
   */
  onSubmit: (content: RootNode, clear: () => void) => void;
  /** The editor starts with this draft and keeps its content there. */
  draft?: RichTextDraft | undefined;
  children?: ReactNode;
}

const CONFIG: InitialConfigType = {
  namespace: 'RichTextEditor',
  nodes: [MentionNode, LinkTextNode],
  onError: reportError,
};

function $removeSubmitted(submitted: string): void {
  const root = $getRoot();
  const text = root.getTextContent();
  const paragraph = root.getFirstChild();
  if (text === submitted || !text.startsWith(submitted) || !$isElementNode(paragraph)) {
    root.clear().append($createParagraphNode()).selectEnd();
    return;
  }
  let remaining = submitted.length;
  for (const node of paragraph.getChildren()) {
    const size = node.getTextContentSize();
    if (size <= remaining) node.remove();
    else if (remaining > 0 && $isTextNode(node)) node.spliceText(0, remaining, '');
    remaining -= size;
  }
  root.selectEnd();
}

function readDraft(editor: LexicalEditor): string | null {
  const state = editor.getEditorState();
  const isEmpty = state.read(() => $getRoot().getTextContent().trim() === '');
  return isEmpty ? null : JSON.stringify(state);
}

interface KeepDraftProps {
  draft: RichTextDraft;
  /** What this editor last read from the draft or wrote to it. Undefined after submitting. */
  lastContent: RefObject<string | null | undefined>;
}

function KeepDraft({ draft, lastContent }: KeepDraftProps) {
  const [editor] = useLexicalComposerContext();
  const pending = usePendingWrite();
  const save = useStableCallback(() => {
    const content = readDraft(editor);
    // Another editor may share the draft, so an unchanged one must not overwrite it.
    if (content === lastContent.current) return;
    lastContent.current = content;
    draft.content = content;
  });
  useEffect(
    () =>
      editor.registerUpdateListener(({ dirtyElements, dirtyLeaves }) => {
        // Moving the caret changes nothing.
        if (dirtyElements.size + dirtyLeaves.size > 0)
          pending.schedule(save, DEFER_COMMIT_DEBOUNCE, DEFER_COMMIT_MAX_WAIT);
      }),
    [editor, pending, save],
  );
  return null;
}

/** The browser would place the caret in front of the text when the editor gets the focus. */
function StartAtEnd() {
  const [editor] = useLexicalComposerContext();
  useEffect(() => {
    const moveCaret = () => editor.update(() => void $getRoot().selectEnd());
    return editor.registerRootListener((root, last) => {
      last?.removeEventListener('focus', moveCaret);
      if (root && root === document.activeElement) moveCaret();
      // After a click, the browser then moves the caret to the pointer.
      else root?.addEventListener('focus', moveCaret, { once: true });
    });
  }, [editor]);
  return null;
}

export function RichTextEditorRoot({ onSubmit, draft, children }: RichTextEditorRootProps) {
  const lastContent = useRef(draft?.content);
  /** The length of all submitted texts that have been removed. */
  const removedLength = useRef(0);
  const submit = useStableCallback((editor: LexicalEditor) => {
    editor.read(() => {
      const submitted = $getRoot().getTextContent();
      const lengthBefore = removedLength.current;
      const submittedState = JSON.stringify(editor.getEditorState());
      const { activeElement: focused } = document;
      onSubmit($getRoot(), () => {
        // Moving the caret would also move the focus. By now, the user may be typing in another field.
        const canFocus = [focused, editor.getRootElement()].includes(document.activeElement as HTMLElement);
        const lastState = JSON.stringify(editor.getEditorState());
        // It may have begun with a text that was submitted earlier and has been removed meanwhile.
        const remaining = submitted.slice(removedLength.current - lengthBefore);
        removedLength.current += remaining.length;
        editor.update(() => $removeSubmitted(remaining), {
          discrete: true,
          ...(!canFocus && { tag: SKIP_DOM_SELECTION_TAG }),
        });
        lastContent.current = undefined;
        // The editor may have unmounted while the text was on its way, perhaps with the beginning of another one.
        if (draft?.content === submittedState || draft?.content === lastState)
          draft.content = readDraft(editor);
      });
    });
  });
  const context = useMemo(() => ({ submit }), [submit]);
  return (
    <LexicalComposer initialConfig={draft?.content ? { ...CONFIG, editorState: draft.content } : CONFIG}>
      {draft && <KeepDraft draft={draft} lastContent={lastContent} />}
      <RichTextEditorContext value={context}>{children}</RichTextEditorContext>
      {draft && <StartAtEnd />}
    </LexicalComposer>
  );
}
