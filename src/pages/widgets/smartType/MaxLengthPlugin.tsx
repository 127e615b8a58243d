import { useLexicalComposerContext } from '@lexical/react/LexicalComposerContext';
import { $getRoot, $getSelection, $isRangeSelection, $isTextNode, type LexicalNode, RootNode } from 'lexical';
import { useContext, useLayoutEffect } from 'react';
import { FieldNoticeContext } from '../../kit/fields/FieldNoticeContext';
import { hasSeveralLines } from '../../kit/fields/usePasteMultiline';

const characters = new Intl.Segmenter(undefined, { granularity: 'grapheme' });

/**
 * Removes `count` UTF-16 units before `offset`, or more if that would split a character. Returns the number
 * of units removed.
 */
function $cutBefore(node: LexicalNode | null, offset: number, count: number): number {
  if (!node) return count;
  if (!$isTextNode(node)) {
    const { length } = node.getTextContent();
    node.remove();
    return length;
  }
  const text = node.getTextContent().slice(0, offset);
  const cut = characters.segment(text).containing(Math.max(text.length - count, 0))?.index ?? 0;
  node.spliceText(cut, text.length - cut, '', true);
  return text.length - cut;
}

interface MaxLengthPluginProps {
  maxLength?: number | undefined;
  /** Leaves a text of several lines unlimited, for an owner that can keep all of it. */
  allowsLines?: boolean | undefined;
}

/**
 * Limits the text to `maxLength` UTF-16 units by removing the excess that was typed or pasted at the caret, and tells
 * the user.
 */
export function MaxLengthPlugin({ maxLength, allowsLines = false }: MaxLengthPluginProps) {
  const [editor] = useLexicalComposerContext();
  const showNotice = useContext(FieldNoticeContext);
  useLayoutEffect(() => {
    if (maxLength === undefined) return;
    return editor.registerNodeTransform(RootNode, (root) => {
      const selection = $getSelection();
      if (!$isRangeSelection(selection) || !selection.isCollapsed()) return;
      const text = root.getTextContent();
      if (text === editor.getEditorState().read(() => $getRoot().getTextContent())) return;
      if (allowsLines && hasSeveralLines(text)) return;
      let overflow = text.length - maxLength;
      if (overflow > 0) showNotice({ type: 'cutOff', maxLength });
      while (overflow > 0) {
        const { anchor } = selection;
        const node = anchor.getNode();
        const isInText = $isTextNode(node) && anchor.offset > 0;
        const last = isInText ? node : findBefore(node, anchor.offset);
        if (!last) return;
        overflow -= $cutBefore(last, isInText ? anchor.offset : Number.POSITIVE_INFINITY, overflow);
      }
    });
  }, [editor, maxLength, allowsLines, showNotice]);
  return null;
}

/** Returns the node before a caret that has no text before it in its own node. */
function findBefore(node: LexicalNode, offset: number): LexicalNode | null {
  if ($isTextNode(node)) return node.getPreviousSibling();
  return 'getChildAtIndex' in node ? (node as RootNode).getChildAtIndex(offset - 1) : null;
}
