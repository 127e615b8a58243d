/*
 * Shows four indicators in a tray that has room for them and in one that is too narrow.
 */
import { Bell, Paperclip, Repeat, StickyNote } from 'lucide-react';
import type { GallerySection } from '../gallery/GallerySection';
import { IndicatorTray } from './IndicatorTray';

const INDICATORS = Object.entries({ Reminder: Bell, Repeats: Repeat, Notes: StickyNote, Files: Paperclip });

/**
 * Items without a width count as 14 px: in 60 px two fit, because the third needs 36 px and 16 are
 * left.
 */
const tray = (inlineSize: number) => () => (
  <div style={{ inlineSize }}>
    <IndicatorTray>
      {INDICATORS.map(([name, Icon]) => (
        <IndicatorTray.Item key={name}>
          <Icon className="u-small-icon" role="img" aria-label={name} />
        </IndicatorTray.Item>
      ))}
    </IndicatorTray>
  </div>
);

export default {
  title: 'IndicatorTray',
  examples: { 'with room for all': tray(120), 'with too little room': tray(60) },
} satisfies GallerySection;
