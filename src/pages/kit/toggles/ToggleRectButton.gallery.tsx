/*
 * Shows the tile in the gallery in three fixed states. No example passes `onChange`, so clicks
 * change nothing.
 */
import { Users } from 'lucide-react';
import type { GallerySection } from '../gallery/GallerySection';
import { ToggleRectButton } from './ToggleRectButton';

/**
 * Sized in `em`, the icon follows the font size around it.
 */
const icon = <Users style={{ inlineSize: '1em', blockSize: '1em' }} aria-hidden />;

export default {
  title: 'ToggleRectButton',
  examples: {
    unchecked: () => <ToggleRectButton checked={false} icon={icon} title="My team" />,
    checked: () => <ToggleRectButton checked icon={icon} title="My team" />,
    disabled: () => <ToggleRectButton checked={false} disabled icon={icon} title="My team" />,
  },
} satisfies GallerySection;
