/*
 * Shows the notes field in three states, with `Example` holding the value so that typing takes
 * effect. Without a link the field starts as a text area, with one as a preview.
 */
import { useState } from 'react';
import type { GallerySection } from '../gallery/GallerySection';
import { NotesTextArea } from './NotesTextArea';

function Example({ notes = '', disabled }: { notes?: string; disabled?: boolean }) {
  const [value, setValue] = useState(notes);
  return <NotesTextArea placeholder="Add a note" value={value} disabled={disabled} onChange={setValue} />;
}

const NOTES = 'Three dips, then dry for a day.\nRecipe: www.kiln.example/glaze';

export default {
  title: 'NotesTextArea',
  examples: {
    empty: () => <Example />,
    'with a link': () => <Example notes={NOTES} />,
    disabled: () => <Example notes={NOTES} disabled />,
  },
} satisfies GallerySection;
