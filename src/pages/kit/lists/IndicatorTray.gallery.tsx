/*
 * Shows the same five icons in a wide and a narrow tray, to compare one that has room for all of
 * them with one that has not.
 */
import { Bell, ListTree, MessageSquare, Paperclip, Repeat } from 'lucide-react';
import type { GallerySection } from '../gallery/GallerySection';
import { IndicatorTray } from './IndicatorTray';

/**
 * The order here is the order in the tray, and each key doubles as its icon's accessible name.
 */
const ICONS = { Bell, Repeat, ListTree, Paperclip, MessageSquare };

function Tray({ width }: { width: number }) {
  return (
    <div style={{ inlineSize: width }}>
      <IndicatorTray>
        {Object.entries(ICONS).map(([name, Icon]) => (
          <IndicatorTray.Item key={name}>
            <Icon className="u-small-icon" role="img" aria-label={name} />
          </IndicatorTray.Item>
        ))}
      </IndicatorTray>
    </div>
  );
}

export default {
  title: 'IndicatorTray',
  examples: {
    'room for all': () => <Tray width={120} />,
    'room for two': () => <Tray width={60} />,
  },
} satisfies GallerySection;
