/*
 * Gallery examples of the breadcrumbs in both themes, with a back button, and of the back and
 * forward buttons. `Trail` keeps the chosen section in its state, so its menu really switches.
 */
import { useState } from 'react';
import type { GallerySection } from '../gallery/GallerySection';
import { BackForwardNavigation } from './BackForwardNavigation';
import { Breadcrumbs } from './Breadcrumbs';

/**
 * Serves both as `options`, because a `Map` iterates over key and label pairs, and as the lookup
 * for the current label: 'shape' gives 'Shape', which the menu then marks as selected.
 */
const SECTIONS = new Map([
  ['shape', 'Shape'],
  ['firing', 'Firing'],
]);

function Trail({ theme }: { theme?: 'light' }) {
  const [section, setSection] = useState('shape');
  return (
    <Breadcrumbs theme={theme}>
      <Breadcrumbs.Item>Spring collection</Breadcrumbs.Item>
      <Breadcrumbs.Item options={SECTIONS} onChange={setSection}>
        {SECTIONS.get(section)}
      </Breadcrumbs.Item>
    </Breadcrumbs>
  );
}

export default {
  title: 'Breadcrumbs',
  examples: {
    default: () => <Trail />,
    light: () => <Trail theme="light" />,
    back: () => (
      <Breadcrumbs>
        <Breadcrumbs.Back onClick={() => {}}>All boards</Breadcrumbs.Back>
      </Breadcrumbs>
    ),
    'back and forward': () => <BackForwardNavigation onBack={() => {}} onForward={() => {}} />,
  },
} satisfies GallerySection;
