import { withoutControlCharacters } from '../../../base/withoutControlCharacters';
import { getServiceOrigin } from '../../../model/config/getServiceOrigin';
import { serviceUrls } from '../../../model/config/serviceUrls';
import type { CardAttachmentRecord } from '../../../model/records/CardAttachmentRecord';
import type { FileAttachmentRecord } from '../../../model/records/FileAttachmentRecord';

export type AttachedFile = Pick<
  FileAttachmentRecord,
  'id' | 'url' | 'displayName' | 'mimeType' | 'fileSize' | 'creationDate'
> &
  Partial<Pick<CardAttachmentRecord, 'type' | 'embedUrl'>>;

/** An "outside" file is in a third-party store. Its URL is that of a web page, whatever its MIME type. */
export type FileKind = 'image' | 'video' | 'audio' | 'pdf' | 'html' | 'text' | 'outside' | 'other';

/** Returns the name to show. Whoever attached the file could disguise its extension with a direction override. */
export function getFileName({ displayName }: Pick<AttachedFile, 'displayName'>): string {
  return withoutControlCharacters(displayName ?? '');
}

export function getFileKind(file: Pick<AttachedFile, 'mimeType' | 'type'>): FileKind {
  if (file.type && file.type !== 'upload') return 'outside';
  const [type, subtype] = (file.mimeType ?? '').toLowerCase().split(/[/;]/);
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

/** The size is in pixels. */
export function getThumbnailUrl(url: string, width: number, height: number): string {
  const query = new URLSearchParams({ url, w: String(width), h: String(height) });
  return `${serviceUrls.SETTINGS_THUMBNAIL_SERVER_URL}/get_thumbnail?${query}`;
}
