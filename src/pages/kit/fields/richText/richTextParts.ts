import { useLexicalComposerContext } from '@lexical/react/LexicalComposerContext';
import { $getRoot, $getSelection, type LexicalEditor } from 'lexical';
import type { ReactNode } from 'react';
import { RichTextEditorArea } from './RichTextEditorArea';
import { RichTextEditorMentions } from './RichTextEditorMentions';
import { RichTextEditorRoot } from './RichTextEditorRoot';
import { RichTextEditorSubmit } from './RichTextEditorSubmit';

export interface RichTextEditorEditorContextProps {
  /** `insertText` focuses the editor and replaces its selection. */
  children: (editor: LexicalEditor, insertText: (text: string) => void) => ReactNode;
}

function EditorContext({ children }: RichTextEditorEditorContextProps) {
  const [editor] = useLexicalComposerContext();
  return children(editor, (text) => {
    editor.update(() => ($getSelection() ?? $getRoot().selectEnd()).insertText(text));
    editor.focus();
  });
}

/** The components that import Lexical. This module is loaded lazily when the first editor mounts. */
export const richTextParts = {
  Root: RichTextEditorRoot,
  Editor: RichTextEditorArea,
  Mentions: RichTextEditorMentions,
  Submit: RichTextEditorSubmit,
  EditorContext,
};
