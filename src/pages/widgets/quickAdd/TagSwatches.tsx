import { Hash } from 'lucide-react';
import { TagItem, type TagItemProps } from '../../kit/chips/TagItem';
import { MAX_VISIBLE_ENTITIES } from './SmartTypeTool';
import './TagSwatches.css';

/** The icon of the toolbar's tag button: the colours of the first chosen tags, or "#" if there are none. */
export function TagSwatches({ tags }: { tags: readonly (TagItemProps['tag'] & { id: string })[] }) {
  if (tags.length === 0) return <Hash className="u-small-icon" aria-hidden />;
  return (
    <span className="TagSwatches" aria-hidden>
      {tags.slice(0, MAX_VISIBLE_ENTITIES).map((tag) => (
        <TagItem key={tag.id} tag={tag} shape="circle" />
      ))}
    </span>
  );
}
