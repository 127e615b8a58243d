/*
 * Gallery examples of the tab bar in its themes and disabled states. `Tabs` holds the active ID,
 * so the examples respond to clicks.
 */
import { type ComponentProps, useState } from 'react';
import type { GallerySection } from '../gallery/GallerySection';
import { TabsNavigationButtonsBar } from './TabsNavigationButtonsBar';

/**
 * `as const` keeps the literal strings, from which `Id` is derived; `LABELS` needs an entry for
 * each of them.
 */
const IDS = ['time', 'people', 'priority'] as const;
type Id = (typeof IDS)[number];
const LABELS = { time: 'Time', people: 'People', priority: 'Priority' };

/**
 * The props are spread last, so an example can override any default set here, even `activeId`.
 */
function Tabs(props: Partial<ComponentProps<typeof TabsNavigationButtonsBar<Id>>>) {
  const [activeId, setActiveId] = useState<Id>('time');
  return (
    <TabsNavigationButtonsBar
      label="Group by"
      ids={IDS}
      activeId={activeId}
      onSelect={setActiveId}
      renderButton={(id) => LABELS[id]}
      {...props}
    />
  );
}

export default {
  title: 'TabsNavigationButtonsBar',
  examples: {
    default: () => <Tabs />,
    action: () => <Tabs theme="action" />,
    switch: () => <Tabs theme="switch" />,
    'one disabled': () => <Tabs theme="switch" disabled={['people']} />,
    disabled: () => <Tabs theme="switch" disabled />,
  },
} satisfies GallerySection;
