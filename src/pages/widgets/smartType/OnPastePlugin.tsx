/*
 * Listens for Lexical's paste command for as long as it is mounted, and renders nothing.
 */
import { useLexicalComposerContext } from '@lexical/react/LexicalComposerContext';
import { COMMAND_PRIORITY_NORMAL, PASTE_COMMAND } from 'lexical';
import { useLayoutEffect } from 'react';
import { useStableCallback } from '../../kit/hooks/useStableCallback';

/** Reports a paste. The callback runs before the pasted text is inserted. */
export function OnPastePlugin({ onPaste }: { onPaste: () => void }) {
  const [editor] = useLexicalComposerContext();
  const handlePaste = useStableCallback(onPaste);
  useLayoutEffect(
    () =>
      editor.registerCommand(
        PASTE_COMMAND,
        () => {
          handlePaste();
          // False marks the command as unhandled. Returning true would stop it here, and the
          // handlers that insert the text at lower priority wouldn't run.
          return false;
        },
        COMMAND_PRIORITY_NORMAL,
      ),
    [editor, handlePaste],
  );
  return null;
}
