import { useLexicalComposerContext } from '@lexical/react/LexicalComposerContext';
import { COMMAND_PRIORITY_LOW, INSERT_PARAGRAPH_COMMAND, KEY_ENTER_COMMAND, mergeRegister } from 'lexical';
import { useLayoutEffect } from 'react';
import { useStableCallback } from '../../kit/hooks/useStableCallback';

/** Enter submits, with Shift too: the text never gets a second line from the keyboard. */
export function OnSubmitPlugin({ onSubmit }: { onSubmit: () => void }) {
  const [editor] = useLexicalComposerContext();
  const submit = useStableCallback(onSubmit);
  useLayoutEffect(() => {
    const handleEnter = (event: KeyboardEvent | null) => {
      // While a character is being composed the key only ends that.
      if (!editor.isComposing()) {
        event?.preventDefault();
        submit();
      }
      return true;
    };
    // Lower than menus of completions, which take the key while they are open.
    return mergeRegister(
      editor.registerCommand(KEY_ENTER_COMMAND, handleEnter, COMMAND_PRIORITY_LOW),
      editor.registerCommand(INSERT_PARAGRAPH_COMMAND, () => true, COMMAND_PRIORITY_LOW),
    );
  }, [editor, submit]);
  return null;
}
