/*
 * Shows a draggable sticky and one that is fixed in its corner. Stickies are placed in the window
 * rather than in the gallery's layout, so each stays unmounted until its button is pressed.
 */
import { type ReactNode, useState } from 'react';
import { ButtonRounded } from '../buttons/ButtonRounded';
import type { GallerySection } from '../gallery/GallerySection';
import { TeamIllustration } from '../placeholders/TeamIllustration';
import { Sticky } from './Sticky';
import { Sticky2 } from './Sticky2';

const children = { thumbnail: <TeamIllustration />, maximized: <TeamIllustration /> };

function Example({ children: sticky }: { children: ReactNode }) {
  // Hiding the sticky unmounts it, so it starts again in its initial corner, whatever was done to
  // it before.
  const [isShown, setIsShown] = useState(false);
  return (
    <>
      <ButtonRounded onClick={() => setIsShown(!isShown)}>Show in the corner</ButtonRounded>
      {isShown && sticky}
    </>
  );
}

export default {
  title: 'Sticky',
  examples: {
    'can be dragged to another corner': () => (
      <Example>
        <Sticky
          label="Boards"
          width={240}
          height={108}
          maximizedWidth={720}
          maximizedHeight={324}
          initialPosition="bottom-left"
        >
          {children}
        </Sticky>
      </Example>
    ),
    'stays in its corner': () => (
      <Example>
        <Sticky2 label="Boards">{children}</Sticky2>
      </Example>
    ),
  },
} satisfies GallerySection;
