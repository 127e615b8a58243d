import { type EditorConfig, type LexicalEditor, TextNode } from 'lexical';
import './WitTimeNode.css';

/** The words in which a date was found. What is typed beside them stays outside. */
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
