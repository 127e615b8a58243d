import { withoutControlCharacters } from '../../../base/withoutControlCharacters';
import { getServiceOrigin } from '../../../model/config/getServiceOrigin';
import type { FileAttachmentRecord } from '../../../model/records/FileAttachmentRecord';

export type AttachedFile = Pick<
  FileAttachmentRecord,
  'id' | 'url' | 'displayName' | 'mimeType' | 'fileSize' | 'creationDate'
>;

export type FileKind = 'image' | 'video' | 'audio' | 'pdf' | 'html' | 'text' | 'other';

/** Returns the name to show. Whoever attached the file could disguise its extension with a direction override. */
export function getFileName({ displayName }: Pick<AttachedFile, 'displayName'>): string {
  return withoutControlCharacters(displayName ?? '');
}

export function getFileKind({ mimeType }: Pick<AttachedFile, 'mimeType'>): FileKind {
  const [type, subtype] = (mimeType ?? '').toLowerCase().split(/[/;]/);
  if (type === 'image' || type === 'video' || type === 'audio') return type;
  if (type === 'text') return subtype === 'html' ? 'html' : 'text';
  if (type !== 'application') return 'other';
  return subtype === 'pdf' ? 'pdf' : subtype === 'json' ? 'text' : 'other';
}

/**
 * Returns the file's URL if it is safe to embed and link to. Anyone who shares the task can set the URL, and
 * a `javascript:` URL or one of the application's own pages would run with access to the bridge.
 */
export function getSafeFileUrl({ url }: Pick<AttachedFile, 'url'>): string | undefined {
  if (!URL.canParse(url)) return undefined;
  const { protocol, origin, href } = new URL(url);
  const isAllowed = protocol === 'https:' || (protocol === 'http:' && origin === getServiceOrigin());
  return isAllowed && origin !== location.origin ? href : undefined;
}
