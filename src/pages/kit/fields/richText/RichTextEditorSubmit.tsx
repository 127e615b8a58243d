/*
 * Clones its single child with a click handler that runs the child's own `onClick` first and then
 * hands the surrounding Lexical editor to `submit`. It must therefore be rendered inside both the
 * composer and the editor context.
 */
import { useLexicalComposerContext } from '@lexical/react/LexicalComposerContext';
import { cloneElement, type ReactElement } from 'react';
import { useEditorContext } from './RichTextEditorContext';

export interface RichTextEditorSubmitProps {
  children: ReactElement<{ onClick?: ((...event: unknown[]) => void) | undefined }>;
}

/** Makes its child submit the editor, as Enter does. */
export function RichTextEditorSubmit({ children }: RichTextEditorSubmitProps) {
  const [editor] = useLexicalComposerContext();
  const { submit } = useEditorContext();
  return cloneElement(children, {
    onClick: (...event) => {
      children.props.onClick?.(...event);
      submit(editor);
    },
  });
}
