import { type InitialConfigType, LexicalComposer } from '@lexical/react/LexicalComposer';
import { useLexicalComposerContext } from '@lexical/react/LexicalComposerContext';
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
import { PlainTextEditable } from '../../kit/fields/richText/PlainTextEditable';
import { useAnnounceAdded } from '../../kit/hooks/useAnnounceAdded';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { ignoreDoubleClick } from '../../kit/utils/ignoreDoubleClick';
import { WitTimeNode } from './dates/WitTimeNode';
import { OnSubmitPlugin } from './OnSubmitPlugin';
import './SmartTypeTextField.css';

export interface SmartTypeTextFieldHandle {
  focus(): void;
  /** Does the same as Enter, for a click on a send button. */
  submit(): void;
  /** Clears the text after it has been added, and announces its final title, or how many titles it contained. */
  clear(added: string | number): void;
  /** Replaces the content with plain text. */
  setText(text: string): void;
}

interface SmartTypeTextFieldProps {
  placeholder: string;
  /** The node classes that the plugins need besides `WitTimeNode`. Read only on mount. */
  nodes?: readonly Klass<LexicalNode>[] | undefined;
  /** Called with the whole text after each change. */
  onChange: (text: string) => void;
  onSubmit: (text: string) => void;
  /** Returns the text that was typed while the editor was loading, split at each Enter. */
  takeEarlyInput: () => readonly string[];
  /** Editor plugins. */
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
  const announceAdded = useAnnounceAdded();
  const [editor] = useLexicalComposerContext();
  const handleChange = useStableCallback(onChange);
  const takeInput = useStableCallback(takeEarlyInput);
  const submit = useStableCallback(() => {
    // The new row can push a different one under the pointer.
    ignoreDoubleClick();
    onSubmit(editor.getEditorState().read(() => $getRoot().getTextContent()));
  });

  useLayoutEffect(
    () => editor.registerTextContentListener((text) => handleChange(text)),
    [editor, handleChange],
  );
  // Replays the early input in a microtask: that is before the next key press, but outside this commit, where
  // `flushSync` can render each step before the next one.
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
      submit,
      clear(added) {
        announceAdded(added);
        // The editor reports the change in a microtask. If the field unmounts first, it must not submit its text again.
        handleChange('');
        editor.update(() => $getRoot().clear().append($createParagraphNode()).selectEnd(), {
          // Undo must not restore a title that has already been submitted.
          onUpdate: () => editor.dispatchCommand(CLEAR_HISTORY_COMMAND, undefined),
        });
      },
      setText: (text) =>
        editor.update(() =>
          $getRoot().clear().append($createParagraphNode()).selectEnd().insertRawText(text),
        ),
    }),
    [editor, handleChange, submit, announceAdded],
  );

  return (
    <div className="SmartTypeTextField">
      <PlainTextEditable className="SmartTypeTextField__input" placeholder={placeholder} />
      <OnSubmitPlugin onSubmit={() => onSubmit($getRoot().getTextContent())} />
      {children}
    </div>
  );
}
