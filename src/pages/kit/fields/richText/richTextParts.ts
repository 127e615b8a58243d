import { useLexicalComposerContext } from '@lexical/react/LexicalComposerContext';
import type { LexicalEditor } from 'lexical';
import type { ReactNode } from 'react';
import { RichTextEditorArea } from './RichTextEditorArea';
import { RichTextEditorMentions } from './RichTextEditorMentions';
import { RichTextEditorRoot } from './RichTextEditorRoot';
import { RichTextEditorSubmit } from './RichTextEditorSubmit';

export interface RichTextEditorEditorContextProps {
  children: (editor: LexicalEditor) => ReactNode;
}

function EditorContext({ children }: RichTextEditorEditorContextProps) {
  const [editor] = useLexicalComposerContext();
  return children(editor);
}

/** The components that import Lexical. This module is loaded lazily when the first editor mounts. */
export const richTextParts = {
  Root: RichTextEditorRoot,
  Editor: RichTextEditorArea,
  Mentions: RichTextEditorMentions,
  Submit: RichTextEditorSubmit,
  EditorContext,
};
