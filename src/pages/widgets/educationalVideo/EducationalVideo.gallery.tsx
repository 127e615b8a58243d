/*
 * Gallery examples that open each film with a button. Visibility is local state, so closing a film
 * records no dismissal and it can be opened again. Both films take just onClose, which lets one
 * Example serve them.
 */
import { useState } from 'react';
import { ButtonRounded } from '../../kit/buttons/ButtonRounded';
import type { GallerySection } from '../../kit/gallery/GallerySection';
import { BoardVideo } from './BoardVideo';
import { MyDayVideo } from './MyDayVideo';

function Example({ Video }: { Video: typeof BoardVideo }) {
  const [isShown, setIsShown] = useState(false);
  return (
    <>
      <ButtonRounded onClick={() => setIsShown(true)}>Show in the corner</ButtonRounded>
      {isShown && <Video onClose={() => setIsShown(false)} />}
    </>
  );
}

export default {
  title: 'EducationalVideo',
  examples: {
    'My Day': () => <Example Video={MyDayVideo} />,
    boards: () => <Example Video={BoardVideo} />,
  },
} satisfies GallerySection;
