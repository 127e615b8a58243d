import type { GallerySection } from '../gallery/GallerySection';
import { Badge } from './Badge';

export default {
  title: 'Badge',
  examples: {
    rest: () => <Badge count={4} />,
    active: () => <Badge count={12} isActive />,
    zero: () => <Badge count={0} showZero />,
    'beside avatars': () => <Badge count={3} theme="avatar" />,
    'beside small avatars': () => <Badge count={3} theme="avatarMini" />,
  },
} satisfies GallerySection;
