/*
 * Shows the comment editor in the gallery, once editable and once read-only, with icon buttons for
 * mentioning and sending. Submitting clears the text at once, as there is nothing to wait for.
 */
import { AtSign, SendHorizontal } from 'lucide-react';
import { useRef } from 'react';
import { ButtonInlineText } from '../../buttons/ButtonInlineText';
import type { GallerySection } from '../../gallery/GallerySection';
import { RichTextEditor } from './RichTextEditor';

/**
 * The names are unique, so they double as IDs.
 */
const PEOPLE = ['Ilse Maas', 'Nora Lindqvist', 'Tomasz Król'].map((name) => ({ id: name, name }));

function Example({ readonly }: { readonly?: boolean }) {
  // Wraps just the input, so the mention menu opens above the text and not above the buttons.
  // Autofocus is off to keep the example from taking the focus when the gallery opens.
  const box = useRef<HTMLDivElement>(null);
  return (
    <RichTextEditor.Root onSubmit={(_, clear) => clear()}>
      <div ref={box}>
        <RichTextEditor.Editor placeholder="Add a comment" autoFocus={false} readonly={readonly} />
      </div>
      <RichTextEditor.Mentions from={box} items={PEOPLE} renderItem={({ name }) => name}>
        {(_, insertTrigger) => (
          <ButtonInlineText theme="secondary" aria-label="Mention" onClick={insertTrigger}>
            <AtSign />
          </ButtonInlineText>
        )}
      </RichTextEditor.Mentions>
      <RichTextEditor.Submit>
        <ButtonInlineText theme="action" aria-label="Send">
          <SendHorizontal className="rtl-mirror-icon" />
        </ButtonInlineText>
      </RichTextEditor.Submit>
    </RichTextEditor.Root>
  );
}

export default {
  title: 'RichTextEditor',
  examples: { rest: () => <Example />, readonly: () => <Example readonly /> },
} satisfies GallerySection;
