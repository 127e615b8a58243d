import { useRetryOnline } from '../../data/rest/useRetryOnline';
import { FileIcon } from './FileIcon';
import type { FileKind } from './fileKinds';

interface FailedThumbnailProps {
  kind: FileKind;
  /** Called when the service can be reached again. */
  onRetry: () => void;
}

/** Replaces a thumbnail that could not be loaded. */
export function FailedThumbnail({ kind, onRetry }: FailedThumbnailProps) {
  useRetryOnline(onRetry);
  return <FileIcon kind={kind} />;
}
