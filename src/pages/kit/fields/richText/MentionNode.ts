/*
 * Defines the editor node for a mention, which carries the ID and name of its item as node state
 * next to the visible text. `$createMentionNode` writes both, and `getItem` reads them back
 * without parsing the text. Nodes have to be created inside an editor update.
 */
import {
  $create,
  $getState,
  $setState,
  createState,
  type EditorConfig,
  type LexicalEditor,
  TextNode,
} from 'lexical';
import { MENTION_TRIGGER } from './mentionPattern';

export interface MentionItem {
  id: string;
  name: string;
}

/**
 * Also supplies the default: Lexical calls `parse` with undefined for a missing value, which gives
 * an empty string.
 */
const toText = (value: unknown) => (typeof value === 'string' ? value : '');
const idState = createState('mentionId', { parse: toText });
const nameState = createState('mentionName', { parse: toText });

/** A mention of a user or group. Deleting any character of the mention removes all of it. */
export class MentionNode extends TextNode {
  override $config() {
    return this.config('mention', {
      extends: TextNode,
      stateConfigs: [
        { flat: true, stateConfig: idState },
        { flat: true, stateConfig: nameState },
      ],
    });
  }

  override createDOM(config: EditorConfig, editor?: LexicalEditor): HTMLElement {
    const element = super.createDOM(config, editor);
    element.classList.add('RichTextEditor__mention');
    return element;
  }

  /**
   * Text typed at either edge goes into a neighbouring text node, so it doesn't become part of the
   * mention.
   */
  override canInsertTextBefore(): boolean {
    return false;
  }

  override canInsertTextAfter(): boolean {
    return false;
  }

  getItem(): MentionItem {
    return { id: $getState(this, idState), name: $getState(this, nameState) };
  }
}

export function $createMentionNode({ id, name }: MentionItem): MentionNode {
  const node = $create(MentionNode)
    .setTextContent(MENTION_TRIGGER + name)
    .setMode('token');
  $setState(node, idState, id);
  $setState(node, nameState, name);
  return node;
}
