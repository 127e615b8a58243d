import { $getSelection, $isRangeSelection, type TextNode } from 'lexical';

/** Puts another kind of node in place of a text. The editor's own `replace` would move the caret to its end. */
export function $replaceTextNode<Node extends TextNode>(old: TextNode, next: Node): Node {
  const selection = $getSelection();
  const points = $isRangeSelection(selection) ? [selection.anchor, selection.focus] : [];
  const inside = points
    .filter(({ key }) => key === old.getKey())
    .map((point) => [point, point.offset] as const);
  old.replace(next.setTextContent(old.getTextContent()).setFormat(old.getFormat()));
  for (const [point, offset] of inside) point.set(next.getKey(), offset, 'text');
  return next;
}
