import { useLexicalComposerContext } from '@lexical/react/LexicalComposerContext';
import { useLexicalTextEntity } from '@lexical/react/useLexicalTextEntity';
import {
  COMMAND_PRIORITY_LOW,
  KEY_ENTER_COMMAND,
  KEY_ESCAPE_COMMAND,
  mergeRegister,
  TextNode,
} from 'lexical';
import { memo, useEffect, useRef } from 'react';
import { useStableCallback } from '../../hooks/useStableCallback';
import { isShortcutTargetEditable } from '../../keys/isShortcutTargetEditable';
import { useAutoFocus } from '../useAutoFocus';
import { $createLinkTextNode, $reopenContinuedLink, findLink, LinkTextNode } from './LinkTextNode';
import { PlainTextEditable } from './PlainTextEditable';
import { useEditorContext } from './RichTextEditorContext';
import './RichTextEditorArea.css';

export interface RichTextEditorAreaProps {
  autoFocus?: boolean | undefined;
  readonly?: boolean | undefined;
  placeholder?: string | undefined;
  onEscape?: (() => void) | undefined;
}

/** Enter submits the content; Shift+Enter inserts a line break. */
export const RichTextEditorArea = memo(function RichTextEditorArea({
  autoFocus = true,
  readonly = false,
  placeholder = '',
  onEscape,
}: RichTextEditorAreaProps) {
  const [editor] = useLexicalComposerContext();
  const { submit } = useEditorContext();
  const area = useRef<HTMLDivElement>(null);
  const notifyEscape = useStableCallback(() => onEscape?.());
  const canEscape = !!onEscape;
  // The editor's code loads lazily, and by then the user may be typing in another field.
  useAutoFocus(
    area,
    () => autoFocus && !readonly && !isShortcutTargetEditable(document.activeElement, new Set()),
  );
  useEffect(() => editor.registerNodeTransform(TextNode, $reopenContinuedLink), [editor]);
  useLexicalTextEntity(findLink, LinkTextNode, $createLinkTextNode);

  useEffect(() => editor.setEditable(!readonly), [editor, readonly]);

  useEffect(() => {
    const handleEnter = (event: KeyboardEvent | null) => {
      if (event?.shiftKey || editor.isComposing()) return false;
      // Otherwise a line break would remain in the editor if submitting fails.
      event?.preventDefault();
      submit(editor);
      return true;
    };
    const handleEscape = (event: KeyboardEvent) => {
      if (!canEscape) return false;
      // Keeps Escape from closing the surrounding dialog.
      event.stopPropagation();
      if (!editor.isComposing()) notifyEscape();
      return true;
    };
    // The mention menu has a higher priority, so it handles both keys while it is open.
    return mergeRegister(
      editor.registerCommand(KEY_ENTER_COMMAND, handleEnter, COMMAND_PRIORITY_LOW),
      editor.registerCommand(KEY_ESCAPE_COMMAND, handleEscape, COMMAND_PRIORITY_LOW),
    );
  }, [editor, submit, notifyEscape, canEscape]);

  return (
    <div className="RichTextEditorArea">
      <PlainTextEditable ref={area} className="RichTextEditorArea__input" placeholder={placeholder} />
    </div>
  );
});
