import type { ReactNode } from 'react';
import { FileIcon } from './FileIcon';
import { type AttachedFile, getFileKind, getFileName } from './fileKinds';
import './FilePanel.css';

/** Stands in for a file that the gallery can't display. */
export function FilePanel({ file, children }: { file: AttachedFile; children: ReactNode }) {
  return (
    <section className="FilePanel">
      <FileIcon kind={getFileKind(file)} />
      <h3 dir="auto" data-private="lipsum">
        {getFileName(file)}
      </h3>
      {children}
    </section>
  );
}
