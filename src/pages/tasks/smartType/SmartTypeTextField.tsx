/*
 * Wraps a Lexical plain text editor as a small field with a placeholder, undo history and submit
 * handling. The outer component creates the editor, and the inner one takes it from the context,
 * which exists only below `LexicalComposer`. Text flows out through `onChange`; the parent acts on
 * the field through the handle in `ref`.
 */
import { type InitialConfigType, LexicalComposer } from '@lexical/react/LexicalComposer';
import { useLexicalComposerContext } from '@lexical/react/LexicalComposerContext';
import { ContentEditable } from '@lexical/react/LexicalContentEditable';
import { LexicalErrorBoundary } from '@lexical/react/LexicalErrorBoundary';
import { HistoryPlugin } from '@lexical/react/LexicalHistoryPlugin';
import { PlainTextPlugin } from '@lexical/react/LexicalPlainTextPlugin';
import { $createParagraphNode, $getRoot } from 'lexical';
import { type ReactNode, type Ref, useEffect, useImperativeHandle } from 'react';
import { captureException } from '../../../model/utils/captureException';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { OnSubmitPlugin } from './OnSubmitPlugin';
import './SmartTypeTextField.css';

export interface SmartTypeTextFieldHandle {
  focus(): void;
  clear(): void;
}

interface SmartTypeTextFieldProps {
  placeholder: string;
  /** Gets the whole text after each change. */
  onChange: (text: string) => void;
  onSubmit: () => void;
  /** Plugins of the editor. */
  children?: ReactNode;
  ref?: Ref<SmartTypeTextFieldHandle> | undefined;
}

/**
 * `LexicalComposer` reads its config once, when it mounts, so nothing that changes between renders
 * belongs in here.
 */
const CONFIG: InitialConfigType = { namespace: 'SmartTypeAddCard', nodes: [], onError: captureException };

/** A field of one line that its plugins read along with. It takes the focus when it is shown. */
export function SmartTypeTextField(props: SmartTypeTextFieldProps) {
  return (
    <LexicalComposer initialConfig={CONFIG}>
      <SmartTypeTextArea {...props} />
    </LexicalComposer>
  );
}

function SmartTypeTextArea({ placeholder, onChange, onSubmit, children, ref }: SmartTypeTextFieldProps) {
  const [editor] = useLexicalComposerContext();
  const tell = useStableCallback(onChange);

  useEffect(() => editor.focus(), [editor]);
  // The effect returns the function that removes the listener, so React takes it off on unmount
  // and before adding another.
  useEffect(() => editor.registerTextContentListener((text) => tell(text)), [editor, tell]);
  useImperativeHandle(
    ref,
    () => ({
      focus: () => editor.focus(),
      // `$` functions work only inside an update or a read of the editor. The root gets an empty
      // paragraph again after clearing, because the caret needs a block to stand in.
      clear: () => editor.update(() => $getRoot().clear().append($createParagraphNode()).selectEnd()),
    }),
    [editor],
  );

  return (
    <div className="SmartTypeTextField">
      <PlainTextPlugin
        contentEditable={
          <ContentEditable
            className="SmartTypeTextField__input"
            dir="auto"
            aria-placeholder={placeholder}
            ariaLabel={placeholder}
            data-private="lipsum"
            placeholder={<div className="SmartTypeTextField__placeholder">{placeholder}</div>}
          />
        }
        ErrorBoundary={LexicalErrorBoundary}
      />
      <HistoryPlugin />
      <OnSubmitPlugin onSubmit={onSubmit} />
      {children}
    </div>
  );
}
