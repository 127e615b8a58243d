import { useEffect } from 'react';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { useIsBehindDialog } from '../../kit/modals/BackdropModalContext';

/** Milliseconds. A drag also "leaves" whenever it moves from one element to the next. */
const LEAVE_DELAY = 200;

interface Options {
  isEnabled: boolean;
  onFiles: (files: File[]) => void;
  onDragOverChange: (isDragOver: boolean) => void;
}

export function hasFiles(data: DataTransfer | null): data is DataTransfer {
  return data?.types.includes('Files') ?? false;
}

/**
 * Takes the files that are dropped anywhere on the page, except on a file field or a dialog above the component. Dragged
 * text is left alone.
 */
export function useDroppedFiles({ isEnabled, onFiles, onDragOverChange }: Options): void {
  const emit = useStableCallback(({ files }: DataTransfer) => {
    if (isEnabled && files.length > 0) onFiles([...files]);
  });
  const report = useStableCallback((isDragOver: boolean) => onDragOverChange(isDragOver && isEnabled));
  const isBehindDialog = useStableCallback(useIsBehindDialog());

  useEffect(() => {
    const controller = new AbortController();
    let leaveTimer: ReturnType<typeof setTimeout> | undefined;
    const handleDrag = (event: DragEvent) => {
      const isForField = event.target instanceof Element && event.target.matches('input[type=file]');
      if (!hasFiles(event.dataTransfer) || isForField || isBehindDialog()) return;
      // A page only gets the files that are dropped where it cancels the drag's events.
      event.preventDefault();
      clearTimeout(leaveTimer);
      if (event.type === 'dragleave') leaveTimer = setTimeout(() => report(false), LEAVE_DELAY);
      else report(event.type !== 'drop');
      if (event.type === 'drop') emit(event.dataTransfer);
    };
    const options = { signal: controller.signal, capture: true };
    for (const type of ['dragenter', 'dragover', 'dragleave', 'drop'] as const) {
      document.addEventListener(type, handleDrag, options);
    }
    return () => {
      controller.abort();
      clearTimeout(leaveTimer);
    };
  }, [emit, report, isBehindDialog]);
}
