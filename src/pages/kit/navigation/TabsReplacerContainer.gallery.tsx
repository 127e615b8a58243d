/*
 * Gallery examples of two tabs that lead to each other: a button opens the rename tab, and its
 * header leads back. Both examples share `Tabs` and differ only in the tab they start on.
 */
import { useState } from 'react';
import { ButtonInlineText } from '../buttons/ButtonInlineText';
import { TextField } from '../fields/TextField';
import type { GallerySection } from '../gallery/GallerySection';
import { TabsBackHeader } from './TabsBackHeader';
import { TabsReplacerContainer } from './TabsReplacerContainer';
import { TabsTab } from './TabsTab';

function Tabs({ first }: { first: 'choice' | 'rename' }) {
  // `first` counts only on mount; after that the buttons change `active`. Its values must match
  // the `label` props below, which the container uses to find the tab and does not display.
  const [active, setActive] = useState(first);
  return (
    <TabsReplacerContainer active={active}>
      <TabsTab
        label="choice"
        render={() => (
          <ButtonInlineText onClick={() => setActive('rename')}>Rename the list</ButtonInlineText>
        )}
      />
      <TabsTab
        label="rename"
        render={() => (
          <>
            <TabsBackHeader label="Rename the list" onBack={() => setActive('choice')} />
            <TextField aria-label="Title" defaultValue="Household" />
          </>
        )}
      />
    </TabsReplacerContainer>
  );
}

export default {
  title: 'TabsReplacerContainer',
  examples: {
    'first tab': () => <Tabs first="choice" />,
    'with a back button': () => <Tabs first="rename" />,
  },
} satisfies GallerySection;
