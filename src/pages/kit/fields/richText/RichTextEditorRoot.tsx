import { type InitialConfigType, LexicalComposer } from '@lexical/react/LexicalComposer';
import {
  $createParagraphNode,
  $getRoot,
  $isElementNode,
  $isTextNode,
  type LexicalEditor,
  type RootNode,
} from 'lexical';
import { type ReactNode, useMemo } from 'react';
import { useStableCallback } from '../../hooks/useStableCallback';
import { LinkTextNode } from './LinkTextNode';
import { MentionNode } from './MentionNode';
import { RichTextEditorContext } from './RichTextEditorContext';

export interface RichTextEditorRootProps {
  /**
   * `content` can only be read synchronously during the call. `clear` removes the submitted content at any
   * later time, and keeps what the user has added to it since.
   */
  onSubmit: (content: RootNode, clear: () => void) => void;
  children?: ReactNode;
}

const CONFIG: InitialConfigType = {
  namespace: 'RichTextEditor',
  nodes: [MentionNode, LinkTextNode],
  onError: reportError,
};

function $removeSubmitted(submitted: string): void {
  const root = $getRoot();
  const text = root.getTextContent();
  const paragraph = root.getFirstChild();
  if (text === submitted || !text.startsWith(submitted) || !$isElementNode(paragraph)) {
    root.clear().append($createParagraphNode()).selectEnd();
    return;
  }
  let remaining = submitted.length;
  for (const node of paragraph.getChildren()) {
    const size = node.getTextContentSize();
    if (size <= remaining) node.remove();
    else if (remaining > 0 && $isTextNode(node)) node.spliceText(0, remaining, '');
    remaining -= size;
  }
  root.selectEnd();
}

export function RichTextEditorRoot({ onSubmit, children }: RichTextEditorRootProps) {
  const submit = useStableCallback((editor: LexicalEditor) => {
    editor.read(() => {
      const submitted = $getRoot().getTextContent();
      onSubmit($getRoot(), () => editor.update(() => $removeSubmitted(submitted)));
    });
  });
  const context = useMemo(() => ({ submit }), [submit]);
  return (
    <LexicalComposer initialConfig={CONFIG}>
      <RichTextEditorContext value={context}>{children}</RichTextEditorContext>
    </LexicalComposer>
  );
}
