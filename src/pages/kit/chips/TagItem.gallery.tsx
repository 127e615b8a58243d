import type { GallerySection } from '../gallery/GallerySection';
import { TagItem, type TagItemProps } from './TagItem';

const TAGS = [
  { name: 'red', color: '#ff3d56' },
  { name: 'yellow', color: '#f9d21f' },
  { name: 'green', color: '#2fc14a' },
  { name: 'navy', color: '#1e36d3' },
  { name: 'grey', color: '#9197a3' },
];

function Example(props: Omit<TagItemProps, 'tag'>) {
  return (
    <div style={{ display: 'flex', alignItems: 'center', gap: 'var(--space-3)' }}>
      {TAGS.map((tag) => (
        <TagItem key={tag.name} {...props} tag={tag} />
      ))}
    </div>
  );
}

export default {
  title: 'TagItem',
  examples: {
    rest: () => <Example />,
    small: () => <Example size="sm" />,
    circles: () => <Example shape="circle" />,
  },
} satisfies GallerySection;
