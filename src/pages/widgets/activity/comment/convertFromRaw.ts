import type { ElementNode, LexicalNode, RootNode } from 'lexical';
import { USER_GROUP_MENTIONS } from '../../../../model/config/USER_GROUP_MENTIONS';
import type { ActivityItem } from '../../../data/activity/ActivityUpdate';
import type { MentionNode } from '../../../kit/fields/richText/MentionNode';

const NEW_LINE: ActivityItem = { type: 'text', text: '\n' };

/**
 * Converts the comment editor's content to activity items. It tells nodes apart by their type names, so that
 * the editor's code is loaded only when an editor is shown.
 */
export function convertFromRaw(root: RootNode): ActivityItem[] {
  return (root.getChildren() as ElementNode[]).flatMap((paragraph) => {
    const items = paragraph.getChildren().flatMap(convertNode);
    return items.length > 0 && paragraph.getNextSibling() ? [...items, NEW_LINE] : items;
  });
}

function convertNode(node: LexicalNode): ActivityItem[] {
  if (node.getType() === 'mention') {
    const { id, name } = (node as MentionNode).getItem();
    const isGroup = USER_GROUP_MENTIONS.some((group) => group === id);
    return [{ type: isGroup ? 'userGroup' : 'user', id, text: name }];
  }
  const text = node.getTextContent();
  return text ? [{ type: 'text', text }] : [];
}
