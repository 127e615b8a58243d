import { useLexicalComposerContext } from '@lexical/react/LexicalComposerContext';
import {
  $create,
  $createTextNode,
  $getRoot,
  $getSelection,
  $isElementNode,
  $isTextNode,
  HISTORY_MERGE_TAG,
  type LexicalEditor,
  RootNode,
  SKIP_DOM_SELECTION_TAG,
} from 'lexical';
import { useLayoutEffect, useRef, useState } from 'react';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { $replaceTextNode } from '../replaceTextNode';
import { findQuerySlice } from './querySlice';
import { useParseWitDateTimeQuery } from './useParseWitDateTimeQuery';
import { WitTimeNode } from './WitTimeNode';
import type { DateDetection } from './witQuery';

const CLICKABLE_ATTRIBUTE = 'data-clickable-dates';

interface WitPluginProps {
  /** Words that the user has rejected as a date. */
  ignoredQuery?: string | null | undefined;
  onTimeChange: (detection: DateDetection | null) => void;
  /** Called when the service has responded to a query, whether or not it found a date. */
  onQueryComplete?: ((query: string, hasDate: boolean) => void) | undefined;
  /** Called when the user has deleted or replaced the whole text, including the words of the detected date. */
  onStartOver?: (() => void) | undefined;
  /** Makes the marked words clickable. */
  onNodeClick?: (() => void) | undefined;
}

/** Marks the detected words and removes any other mark. Words that span two nodes are not marked. */
function $mark(detection: DateDetection | null): void {
  const root = $getRoot();
  const line = root.getFirstChild();
  if (!$isElementNode(line)) return;
  const words = detection?.querySlice ?? '';
  const index = detection && findQuerySlice(root.getTextContent(), detection);
  let offset = 0;
  for (const node of line.getChildren()) {
    const text = node.getTextContent();
    const start = index === null ? -1 : index - offset;
    offset += text.length;
    if (node instanceof WitTimeNode) {
      if (start !== 0 || text !== words) $replaceTextNode(node, $createTextNode());
    } else if ($isTextNode(node) && node.isSimpleText() && start >= 0 && text.startsWith(words, start)) {
      const found = node.splitText(start, start + words.length)[start === 0 ? 0 : 1];
      if (found) $replaceTextNode(found, $create(WitTimeNode));
    }
  }
}

/** Detects a date in the editor's text, reports it and marks its words. */
export function WitPlugin({
  ignoredQuery,
  onTimeChange,
  onQueryComplete,
  onStartOver,
  onNodeClick,
}: WitPluginProps) {
  const [editor] = useLexicalComposerContext();
  if (!editor.hasNodes([WitTimeNode])) throw new Error('WitPlugin: WitTimeNode not registered on editor');
  const [text, setText] = useState('');
  useLayoutEffect(() => editor.registerTextContentListener(setText), [editor]);

  const found = useParseWitDateTimeQuery(text, { onQueryComplete });
  const detection = found?.querySlice === ignoredQuery ? null : found;
  const marked = useRef(detection);
  const report = useStableCallback(onTimeChange);
  const startOver = useStableCallback(() => onStartOver?.());

  useLayoutEffect(
    () =>
      editor.registerNodeTransform(RootNode, () => {
        // Replacing a node during IME composition would end the composition.
        if (!editor.isComposing()) $mark(marked.current);
      }),
    [editor],
  );
  useLayoutEffect(
    () =>
      editor.registerUpdateListener(({ editorState, prevEditorState }) => {
        const text = editorState.read(() => $getRoot().getTextContent());
        const wasReplaced = prevEditorState.read(() => {
          const previous = $getRoot().getTextContent();
          return text !== previous && (!text || $getSelection()?.getTextContent() === previous);
        });
        const keepsDate = marked.current && findQuerySlice(text, marked.current) !== null;
        if (wasReplaced && !keepsDate) startOver();
      }),
    [editor, startOver],
  );
  // A layout effect runs before the next key press. A report after Enter would be applied to the next task.
  useLayoutEffect(() => {
    if (marked.current === detection) return;
    marked.current = detection;
    report(detection);
    // Updating the DOM selection would steal the focus from the element that has it now.
    const hasFocus = editor.getRootElement() === document.activeElement;
    const tag = hasFocus ? [HISTORY_MERGE_TAG] : [HISTORY_MERGE_TAG, SKIP_DOM_SELECTION_TAG];
    editor.update(() => $getRoot().markDirty(), { tag });
  }, [editor, detection, report]);
  useNodeClick(editor, onNodeClick);
  return null;
}

function useNodeClick(editor: LexicalEditor, onNodeClick: (() => void) | undefined): void {
  const isClickable = onNodeClick !== undefined;
  const handleClick = useStableCallback(({ target }: MouseEvent) => {
    // Selecting the words with the pointer also ends in a click.
    const isSelecting = getSelection()?.isCollapsed === false;
    if (!isSelecting && target instanceof Element && target.closest('.WitTimeNode')) onNodeClick?.();
  });
  useLayoutEffect(() => {
    if (!isClickable) return;
    return editor.registerRootListener((root, previousRoot) => {
      previousRoot?.removeEventListener('click', handleClick);
      previousRoot?.removeAttribute(CLICKABLE_ATTRIBUTE);
      root?.addEventListener('click', handleClick);
      root?.setAttribute(CLICKABLE_ATTRIBUTE, '');
    });
  }, [editor, isClickable, handleClick]);
}
