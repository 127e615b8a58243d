import { $create, $createTextNode, type EditorConfig, type LexicalEditor, TextNode } from 'lexical';

const LINK =
  /(?:https?:\/\/(?:www\.)?|www\.)[-a-z0-9@:%._+~#=]{1,256}\.[a-z0-9()]{1,6}\b[-a-z0-9()@:%_+.~#?&/=]*(?<![-.+():%])/i;

/** A URL in a comment. It is only styled as a link; it can't be clicked inside the editor. */
export class LinkTextNode extends TextNode {
  override $config() {
    return this.config('link-text', { extends: TextNode });
  }

  override createDOM(config: EditorConfig, editor?: LexicalEditor): HTMLElement {
    const element = super.createDOM(config, editor);
    element.classList.add('RichTextEditor__link');
    return element;
  }

  override isTextEntity(): true {
    return true;
  }
}

export function $createLinkTextNode(textNode: TextNode): LinkTextNode {
  return $create(LinkTextNode).setTextContent(textNode.getTextContent());
}

export function findLink(text: string): { start: number; end: number } | null {
  const match = LINK.exec(text);
  return match && { start: match.index, end: match.index + match[0].length };
}

/**
 * Turns a link back into plain text if the text after it continues it, as the "b" in "kiln.test/a.b" does. Both are then
 * recognised as one link. Register this transform before Lexical's own, which would extend the link and leave the caret
 * in front of the added text.
 */
export function $reopenContinuedLink(node: TextNode): void {
  const link = node.getPreviousSibling();
  if (!(link instanceof LinkTextNode) || !node.isSimpleText()) return;
  const linkText = link.getTextContent();
  const match = findLink(linkText + node.getTextContent());
  if (match && match.end > linkText.length) link.replace($createTextNode(linkText));
}
