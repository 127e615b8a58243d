import { useEffect } from 'react';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';

/** Milliseconds. A drag also "leaves" whenever it moves from one element to the next. */
const LEAVE_DELAY = 200;

interface Options {
  isEnabled: boolean;
  onFiles: (files: File[]) => void;
  onDragOverChange: (isDragOver: boolean) => void;
}

function hasFiles(data: DataTransfer | null): data is DataTransfer {
  return data?.types.includes('Files') ?? false;
}

/** Takes the files that are pasted or dropped anywhere on the page. Pasted and dragged text is left alone. */
export function usePastedAndDroppedFiles({ isEnabled, onFiles, onDragOverChange }: Options): void {
  const emit = useStableCallback(({ files }: DataTransfer) => {
    if (isEnabled && files.length > 0) onFiles([...files]);
  });
  const report = useStableCallback((isDragOver: boolean) => onDragOverChange(isDragOver && isEnabled));

  useEffect(() => {
    const controller = new AbortController();
    let leaveTimer: ReturnType<typeof setTimeout> | undefined;
    const handleDrag = (event: DragEvent) => {
      if (!hasFiles(event.dataTransfer)) return;
      // Otherwise the window would navigate to a dropped file, even where dropping is disabled.
      event.preventDefault();
      clearTimeout(leaveTimer);
      if (event.type === 'dragleave') leaveTimer = setTimeout(() => report(false), LEAVE_DELAY);
      else report(event.type !== 'drop');
      if (event.type === 'drop') emit(event.dataTransfer);
    };
    const handlePaste = ({ clipboardData }: ClipboardEvent) => {
      // Office programs put a picture of the copied text on the clipboard too.
      if (hasFiles(clipboardData) && !clipboardData.types.includes('text/plain')) emit(clipboardData);
    };
    const options = { signal: controller.signal, capture: true };
    for (const type of ['dragenter', 'dragover', 'dragleave', 'drop'] as const) {
      document.addEventListener(type, handleDrag, options);
    }
    document.addEventListener('paste', handlePaste, options);
    return () => {
      controller.abort();
      clearTimeout(leaveTimer);
    };
  }, [emit, report]);
}
