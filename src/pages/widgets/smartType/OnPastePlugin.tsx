import { useLexicalComposerContext } from '@lexical/react/LexicalComposerContext';
import { COMMAND_PRIORITY_NORMAL, PASTE_COMMAND } from 'lexical';
import { useLayoutEffect } from 'react';
import { useStableCallback } from '../../kit/hooks/useStableCallback';

/** Tells that something is being pasted. The text follows a moment later. */
export function OnPastePlugin({ onPaste }: { onPaste: () => void }) {
  const [editor] = useLexicalComposerContext();
  const handlePaste = useStableCallback(onPaste);
  useLayoutEffect(
    () =>
      editor.registerCommand(
        PASTE_COMMAND,
        () => {
          handlePaste();
          return false;
        },
        COMMAND_PRIORITY_NORMAL,
      ),
    [editor, handlePaste],
  );
  return null;
}
