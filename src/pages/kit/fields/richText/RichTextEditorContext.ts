/*
 * Gives the parts inside the editor's root access to its submit function, without passing it
 * through props.
 */
import type { LexicalEditor } from 'lexical';
import { createContext, useContext } from 'react';

export interface RichTextEditorContextValue {
  /** Passes the editor's content to the `onSubmit` prop of `RichTextEditor.Root`. */
  submit: (editor: LexicalEditor) => void;
}

export const RichTextEditorContext = createContext<RichTextEditorContextValue | null>(null);

/**
 * Throws when there is no root above, so callers needn't handle null.
 */
export function useEditorContext(): RichTextEditorContextValue {
  const context = useContext(RichTextEditorContext);
  if (!context) throw new Error('RichTextEditorContext used outside of RichTextEditor.Root');
  return context;
}
