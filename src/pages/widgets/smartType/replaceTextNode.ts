import type { TextNode } from 'lexical';

/** Puts another kind of node in place of a text; the caret stays where it is. */
export function $replaceTextNode<Node extends TextNode>(old: TextNode, next: Node): Node {
  return old.replace(next.setTextContent(old.getTextContent()).setFormat(old.getFormat()));
}
