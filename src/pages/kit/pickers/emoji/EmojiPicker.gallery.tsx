import { useState } from 'react';
import type { GallerySection } from '../../gallery/GallerySection';
import { EmojiPicker } from './EmojiPicker';

function Example({ initialValue }: { initialValue?: string }) {
  const [emoji, setEmoji] = useState(initialValue);
  return <EmojiPicker title="Emoji of the board" currentValue={emoji} onPick={setEmoji} />;
}

export default {
  title: 'EmojiPicker',
  examples: { rest: () => <Example />, 'with a current emoji': () => <Example initialValue="😀" /> },
} satisfies GallerySection;
