import type { TextNode } from 'lexical';

/** Replaces a text node with a node of another class, keeping the text and the caret position. */
export function $replaceTextNode<Node extends TextNode>(old: TextNode, next: Node): Node {
  return old.replace(next.setTextContent(old.getTextContent()).setFormat(old.getFormat()));
}
