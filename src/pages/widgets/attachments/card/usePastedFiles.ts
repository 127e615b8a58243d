import { useEffect } from 'react';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { useIsBehindDialog } from '../../../kit/modals/BackdropModalContext';
import { hasFiles } from '../useDroppedFiles';

/** Takes the files that are pasted anywhere but in a dialog above the component. Pasted text is left alone. */
export function usePastedFiles(isEnabled: boolean, onFiles: (files: File[]) => void): void {
  const isBehindDialog = useIsBehindDialog();
  const handlePaste = useStableCallback(({ clipboardData }: ClipboardEvent) => {
    if (!isEnabled || !hasFiles(clipboardData) || clipboardData.files.length === 0 || isBehindDialog())
      return;
    // Office programs put a picture of the copied text on the clipboard too.
    if (!clipboardData.types.includes('text/plain')) onFiles([...clipboardData.files]);
  });
  useEffect(() => {
    document.addEventListener('paste', handlePaste, true);
    return () => document.removeEventListener('paste', handlePaste, true);
  }, [handlePaste]);
}
