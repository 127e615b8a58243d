/*
 * Shows the switch in the gallery, with each example passing its props through a small stateful
 * wrapper.
 */
import { Bell } from 'lucide-react';
import { useState } from 'react';
import type { GallerySection } from '../gallery/GallerySection';
import { Switch, type SwitchProps } from './Switch';

function Example({ checked, ...props }: Omit<SwitchProps, 'onChange'>) {
  // `checked` is just the starting value. From then on the state drives the switch, which is
  // controlled and would not move on a click without it.
  const [isOn, setIsOn] = useState(checked);
  return <Switch {...props} label="Notifications" checked={isOn} onChange={setIsOn} />;
}

export default {
  title: 'Switch',
  examples: {
    on: () => <Example checked />,
    off: () => <Example checked={false} />,
    'disabled, on': () => <Example checked disabled />,
    'disabled, off': () => <Example checked={false} disabled />,
    small: () => <Example checked size="small" />,
    'new theme': () => <Example checked theme="new" />,
    'with an icon': () => (
      <Example checked color="notification">
        <Bell />
      </Example>
    ),
  },
} satisfies GallerySection;
