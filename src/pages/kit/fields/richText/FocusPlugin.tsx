/*
 * Listens to the focus and blur commands of the surrounding Lexical editor and hands their events
 * to two optional callbacks. It renders nothing and must be placed inside a `LexicalComposer`,
 * from whose context it takes the editor.
 */
import { useLexicalComposerContext } from '@lexical/react/LexicalComposerContext';
import { BLUR_COMMAND, COMMAND_PRIORITY_NORMAL, FOCUS_COMMAND, mergeRegister } from 'lexical';
import { useEffect } from 'react';
import { useStableCallback } from '../../hooks/useStableCallback';

interface FocusPluginProps {
  onFocus?: ((event: FocusEvent) => void) | undefined;
  onBlur?: ((event: FocusEvent) => void) | undefined;
}

/** Reports the editor's focus and blur events without stopping other command listeners. */
export function FocusPlugin({ onFocus, onBlur }: FocusPluginProps) {
  const [editor] = useLexicalComposerContext();
  const handleFocus = useStableCallback((event: FocusEvent) => onFocus?.(event));
  const handleBlur = useStableCallback((event: FocusEvent) => onBlur?.(event));
  useEffect(() => {
    const passThrough = (handler: (event: FocusEvent) => void) => (event: FocusEvent) => {
      handler(event);
      // Lexical stops at the first listener that returns true.
      return false;
    };
    // Returns one function that removes both listeners on unmount or before they are registered
    // again.
    return mergeRegister(
      editor.registerCommand(FOCUS_COMMAND, passThrough(handleFocus), COMMAND_PRIORITY_NORMAL),
      editor.registerCommand(BLUR_COMMAND, passThrough(handleBlur), COMMAND_PRIORITY_NORMAL),
    );
  }, [editor, handleFocus, handleBlur]);
  return null;
}
