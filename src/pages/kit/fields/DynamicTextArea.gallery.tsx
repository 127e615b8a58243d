/*
 * Shows the text area in the gallery, in its themes and states. The examples stay editable,
 * because `Example` keeps the text in its own state.
 */
import { useState } from 'react';
import type { GallerySection } from '../gallery/GallerySection';
import { DynamicTextArea, type DynamicTextAreaProps } from './DynamicTextArea';

/**
 * `value` is only the initial text. The label comes before the spread, so an example can replace
 * it, whereas `value` and `onChange` come after it and can't be replaced.
 */
function Example({ value: initialValue, ...props }: DynamicTextAreaProps) {
  const [value, setValue] = useState(initialValue);
  return <DynamicTextArea aria-label="Example" {...props} value={value} onChange={setValue} />;
}

/**
 * The line break shows how a theme looks with more than one line.
 */
const LINES = 'Three dips, then dry for a day.\nAsk Ilse about the lids.';

export default {
  title: 'DynamicTextArea',
  examples: {
    empty: () => <Example value="" placeholder="Add a note" />,
    'two lines': () => <Example value={LINES} />,
    disabled: () => <Example value={LINES} disabled />,
    minimal: () => <Example value={LINES} theme="MINIMAL" />,
    'title of a list': () => <Example value="Low bowls" theme="LIST_TITLE" isSingleLine />,
    'transparent title of a list': () => (
      <Example value="Low bowls" theme="LIST_TITLE_TRANSPARENT" isSingleLine />
    ),
    'name of a label': () => <Example value="Glaze" theme="LABELS_MODAL_EDIT_NAME" isSingleLine />,
  },
} satisfies GallerySection;
