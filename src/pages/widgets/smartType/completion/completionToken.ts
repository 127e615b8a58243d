import {
  $create,
  $createTextNode,
  $getRoot,
  $getSelection,
  $isRangeSelection,
  $isTextNode,
  type Klass,
  type TextNode,
} from 'lexical';
import { $replaceTextNode } from '../replaceTextNode';
import type { CompletionNode } from './CompletionNode';

export interface CompletionKind {
  readonly trigger: '#' | '/';
  readonly node: Klass<CompletionNode>;
}

interface Token {
  readonly node: TextNode;
  /** The offset of the trigger character in the node. */
  readonly start: number;
  /** The text after the trigger character. */
  readonly query: string;
}

/** Returns the word before the caret if it starts with the trigger and is at the end of its node. */
export function $search({ trigger, node: NodeClass }: CompletionKind): Token | null {
  const selection = $getSelection();
  if (!$isRangeSelection(selection) || !selection.isCollapsed()) return null;
  const node = selection.anchor.getNode();
  if (!$isTextNode(node) || !(node.isSimpleText() || node instanceof NodeClass)) return null;
  const text = node.getTextContent();
  const start = text.lastIndexOf(' ') + 1;
  if (selection.anchor.offset !== text.length || text[start] !== trigger) return null;
  // A marked date can split a word across nodes, so the start of a node is not always the start of a word.
  const isInsideWord = start === 0 && /\S$/.test(node.getPreviousSibling()?.getTextContent() ?? '');
  return isInsideWord ? null : { node, start, query: text.slice(start + 1) };
}

/** Converts the token to a completion node, and any other node of that class back to plain text. */
export function $markToken({ node: NodeClass }: CompletionKind, token: Token | null): CompletionNode | null {
  const node = token && token.start > 0 ? token.node.splitText(token.start)[1] : token?.node;
  for (const other of $getRoot().getAllTextNodes()) {
    if (other instanceof NodeClass && !other.is(node)) $replaceTextNode(other, $createTextNode());
  }
  if (!node) return null;
  return node instanceof NodeClass ? (node as CompletionNode) : $replaceTextNode(node, $create(NodeClass));
}
