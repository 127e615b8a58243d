import { useLexicalComposerContext } from '@lexical/react/LexicalComposerContext';
import { COMMAND_PRIORITY_LOW, INSERT_PARAGRAPH_COMMAND, KEY_ENTER_COMMAND, mergeRegister } from 'lexical';
import { useLayoutEffect } from 'react';
import { useStableCallback } from '../../kit/hooks/useStableCallback';

/** Submits on Enter and Shift+Enter. The keyboard never inserts a line break. */
export function OnSubmitPlugin({ onSubmit }: { onSubmit: () => void }) {
  const [editor] = useLexicalComposerContext();
  const submit = useStableCallback(onSubmit);
  useLayoutEffect(() => {
    const handleEnter = (event: KeyboardEvent | null) => {
      // During IME composition, Enter only confirms the composed text.
      if (!editor.isComposing()) {
        event?.preventDefault();
        submit();
      }
      return true;
    };
    // The priority is below that of the completion plugins, which handle Enter while they have a suggestion.
    return mergeRegister(
      editor.registerCommand(KEY_ENTER_COMMAND, handleEnter, COMMAND_PRIORITY_LOW),
      editor.registerCommand(INSERT_PARAGRAPH_COMMAND, () => true, COMMAND_PRIORITY_LOW),
    );
  }, [editor, submit]);
  return null;
}
