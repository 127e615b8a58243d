import { type InitialConfigType, LexicalComposer } from '@lexical/react/LexicalComposer';
import { $createParagraphNode, $getRoot, type LexicalEditor, type RootNode } from 'lexical';
import { type ReactNode, useMemo } from 'react';
import { useStableCallback } from '../../hooks/useStableCallback';
import { LinkTextNode } from './LinkTextNode';
import { MentionNode } from './MentionNode';
import { RichTextEditorContext } from './RichTextEditorContext';

export interface RichTextEditorRootProps {
  /** `content` can only be read synchronously during the call. `clear` empties the editor at any time. */
  onSubmit: (content: RootNode, clear: () => void) => void;
  children?: ReactNode;
}

const CONFIG: InitialConfigType = {
  namespace: 'RichTextEditor',
  nodes: [MentionNode, LinkTextNode],
  onError: reportError,
};

export function RichTextEditorRoot({ onSubmit, children }: RichTextEditorRootProps) {
  const submit = useStableCallback((editor: LexicalEditor) => {
    const clear = () => editor.update(() => $getRoot().clear().append($createParagraphNode()).selectEnd());
    editor.read(() => onSubmit($getRoot(), clear));
  });
  const context = useMemo(() => ({ submit }), [submit]);
  return (
    <LexicalComposer initialConfig={CONFIG}>
      <RichTextEditorContext value={context}>{children}</RichTextEditorContext>
    </LexicalComposer>
  );
}
