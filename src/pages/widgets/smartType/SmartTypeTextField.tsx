import { type InitialConfigType, LexicalComposer } from '@lexical/react/LexicalComposer';
import { useLexicalComposerContext } from '@lexical/react/LexicalComposerContext';
import { ContentEditable } from '@lexical/react/LexicalContentEditable';
import { LexicalErrorBoundary } from '@lexical/react/LexicalErrorBoundary';
import { HistoryPlugin } from '@lexical/react/LexicalHistoryPlugin';
import { PlainTextPlugin } from '@lexical/react/LexicalPlainTextPlugin';
import {
  $createParagraphNode,
  $getRoot,
  CLEAR_HISTORY_COMMAND,
  KEY_ENTER_COMMAND,
  type Klass,
  type LexicalNode,
} from 'lexical';
import { type ReactNode, type Ref, useImperativeHandle, useLayoutEffect } from 'react';
import { flushSync } from 'react-dom';
import { captureException } from '../../../model/utils/captureException';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { WitTimeNode } from './dates/WitTimeNode';
import { OnSubmitPlugin } from './OnSubmitPlugin';
import './SmartTypeTextField.css';

export interface SmartTypeTextFieldHandle {
  focus(): void;
  clear(): void;
}

interface SmartTypeTextFieldProps {
  placeholder: string;
  /** The node classes that the plugins need besides `WitTimeNode`. Read only on mount. */
  nodes?: readonly Klass<LexicalNode>[] | undefined;
  /** Gets the whole text after each change. */
  onChange: (text: string) => void;
  onSubmit: (text: string) => void;
  /** Hands over what was typed while the editor was loading: the texts between the presses of Enter. */
  takeEarlyInput: () => readonly string[];
  /** Plugins of the editor. */
  children?: ReactNode;
  ref?: Ref<SmartTypeTextFieldHandle> | undefined;
}

/** A single-line editor that is extended by plugins. It takes the focus when it mounts. */
export function SmartTypeTextField({ nodes = [], ...props }: SmartTypeTextFieldProps) {
  const config: InitialConfigType = {
    namespace: 'SmartTypeAddCard',
    nodes: [WitTimeNode, ...nodes],
    onError: captureException,
  };
  return (
    <LexicalComposer initialConfig={config}>
      <SmartTypeTextArea {...props} />
    </LexicalComposer>
  );
}

function SmartTypeTextArea({
  placeholder,
  onChange,
  onSubmit,
  takeEarlyInput,
  children,
  ref,
}: SmartTypeTextFieldProps) {
  const [editor] = useLexicalComposerContext();
  const tell = useStableCallback(onChange);
  const takeInput = useStableCallback(takeEarlyInput);

  useLayoutEffect(() => editor.registerTextContentListener((text) => tell(text)), [editor, tell]);
  // Before the next key, but outside this render: each step of the input must be drawn before the next.
  useLayoutEffect(() => {
    queueMicrotask(() => {
      editor.getRootElement()?.focus({ preventScroll: true });
      for (const [index, text] of takeInput().entries()) {
        if (index > 0) flushSync(() => editor.dispatchCommand(KEY_ENTER_COMMAND, null));
        flushSync(() => editor.update(() => $getRoot().selectEnd().insertRawText(text), { discrete: true }));
      }
    });
  }, [editor, takeInput]);
  useImperativeHandle(
    ref,
    () => ({
      focus() {
        editor.getRootElement()?.focus({ preventScroll: true });
        editor.focus();
      },
      clear: () =>
        editor.update(() => $getRoot().clear().append($createParagraphNode()).selectEnd(), {
          // Undoing must not bring back the title of a task that was added.
          onUpdate: () => editor.dispatchCommand(CLEAR_HISTORY_COMMAND, undefined),
        }),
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
      <OnSubmitPlugin onSubmit={() => onSubmit($getRoot().getTextContent())} />
      {children}
    </div>
  );
}
