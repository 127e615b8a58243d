import { $getState, $setState, createState, type EditorConfig, type LexicalEditor, TextNode } from 'lexical';
import './CompletionNode.css';

const toText = (value: unknown) => (typeof value === 'string' ? value : '');
const previewState = createState('preview', { parse: toText });
const colorState = createState('color', { parse: toText });

/**
 * A "#" or "/" followed by the partly typed name. The rest of the suggested name is shown by CSS, so that it
 * is never part of the text and the caret can't move past it.
 */
export class CompletionNode extends TextNode {
  override $config() {
    return this.config('completion', { extends: TextNode });
  }

  override createDOM(config: EditorConfig, editor?: LexicalEditor): HTMLElement {
    const element = super.createDOM(config, editor);
    element.classList.add('CompletionNode');
    this._renderPreview(element);
    return element;
  }

  override updateDOM(previous: this, element: HTMLElement, config: EditorConfig): boolean {
    this._renderPreview(element);
    return super.updateDOM(previous, element, config);
  }

  setPreview(preview: string, color: string): void {
    if ($getState(this, previewState) !== preview) $setState(this, previewState, preview);
    if ($getState(this, colorState) !== color) $setState(this, colorState, color);
  }

  private _renderPreview(element: HTMLElement): void {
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
