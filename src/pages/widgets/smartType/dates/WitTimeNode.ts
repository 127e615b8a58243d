import { type EditorConfig, type LexicalEditor, TextNode } from 'lexical';
import './WitTimeNode.css';

/** The words of a detected date. Text typed at either end goes into the neighbouring node. */
export class WitTimeNode extends TextNode {
  override $config() {
    return this.config('wit-datetime', { extends: TextNode });
  }

  override createDOM(config: EditorConfig, editor?: LexicalEditor): HTMLElement {
    const element = super.createDOM(config, editor);
    element.classList.add('WitTimeNode');
    element.role = 'mark';
    return element;
  }

  override canInsertTextBefore(): boolean {
    return false;
  }

  override canInsertTextAfter(): boolean {
    return false;
  }
}
