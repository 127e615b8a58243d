/*
 * Forwards Lexical's focus and blur commands to two optional callbacks. It renders nothing and
 * must sit inside a `LexicalComposer`, from which it takes the editor.
 */
import { useLexicalComposerContext } from '@lexical/react/LexicalComposerContext';
import { BLUR_COMMAND, COMMAND_PRIORITY_NORMAL, FOCUS_COMMAND, mergeRegister } from 'lexical';
import { useEffect } from 'react';
import { useStableCallback } from '../../kit/hooks/useStableCallback';

interface FocusPluginProps {
  onFocus?: ((event: FocusEvent) => void) | undefined;
  onBlur?: ((event: FocusEvent) => void) | undefined;
}

/** Tells when the editor gets and loses the focus; others hear of it too. */
export function FocusPlugin({ onFocus, onBlur }: FocusPluginProps) {
  const [editor] = useLexicalComposerContext();
  const handleFocus = useStableCallback((event: FocusEvent) => onFocus?.(event));
  const handleBlur = useStableCallback((event: FocusEvent) => onBlur?.(event));
  useEffect(() => {
    // Returning false leaves the command unhandled, so handlers that come after this one still
    // run.
    const tell = (handler: (event: FocusEvent) => void) => (event: FocusEvent) => {
      handler(event);
      return false;
    };
    // Merges both registrations into one cleanup function, which the effect returns to remove them
    // together.
    return mergeRegister(
      editor.registerCommand(FOCUS_COMMAND, tell(handleFocus), COMMAND_PRIORITY_NORMAL),
      editor.registerCommand(BLUR_COMMAND, tell(handleBlur), COMMAND_PRIORITY_NORMAL),
    );
  }, [editor, handleFocus, handleBlur]);
  return null;
}
