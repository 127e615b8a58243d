import { $getState, $setState, createState, type EditorConfig, type LexicalEditor, TextNode } from 'lexical';
import './CompletionNode.css';

const toText = (value: unknown) => (typeof value === 'string' ? value : '');
const previewState = createState('preview', { parse: toText });
const colorState = createState('color', { parse: toText });

/**
 * A "#" or "/" with the start of a name, while it is typed. The rest of the name is drawn after it by the stylesheet,
 * so that it is never part of the text and the caret can't get behind it.
 */
export class CompletionNode extends TextNode {
  override $config() {
    return this.config('completion', { extends: TextNode });
  }

  override createDOM(config: EditorConfig, editor?: LexicalEditor): HTMLElement {
    const element = super.createDOM(config, editor);
    element.classList.add('CompletionNode');
    this._drawPreview(element);
    return element;
  }

  override updateDOM(previous: this, element: HTMLElement, config: EditorConfig): boolean {
    this._drawPreview(element);
    return super.updateDOM(previous, element, config);
  }

  setPreview(preview: string, color: string): void {
    if ($getState(this, previewState) !== preview) $setState(this, previewState, preview);
    if ($getState(this, colorState) !== color) $setState(this, colorState, color);
  }

  private _drawPreview(element: HTMLElement): void {
    element.dataset.preview = $getState(this, previewState);
    element.style.setProperty('--label', $getState(this, colorState) || 'var(--color-act)');
  }
}

export class LabelNode extends CompletionNode {
  override $config() {
    return this.config('task-label', { extends: CompletionNode });
  }
}

export class CategoryNode extends CompletionNode {
  override $config() {
    return this.config('task-category', { extends: CompletionNode });
  }
}
