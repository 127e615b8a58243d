import { useState } from 'react';
import { LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';
import type { AttachedFile } from './fileKinds';

const galleryModule = new LazyModule(() => import('./FileAttachmentsGallery'));

/** Manages the gallery for a list of files, which is loaded on first use. The caller must render `element`. */
export function useFileGallery(files: readonly AttachedFile[]) {
  const [openIndex, setOpenIndex] = useState<number | null>(null);
  const gallery = useLazyModule(galleryModule, openIndex !== null);
  return {
    open: (index: number) => setOpenIndex(index),
    element: gallery && (
      <gallery.FileAttachmentsGallery
        fileAttachments={files}
        isVisible={openIndex !== null}
        startingIndex={openIndex ?? 0}
        onClose={() => setOpenIndex(null)}
      />
    ),
  };
}
