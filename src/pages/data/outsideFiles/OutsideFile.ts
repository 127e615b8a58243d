import type { CardAttachmentRecord, CardAttachmentType } from '../../../model/records/CardAttachmentRecord';

export type OutsideFileStore = Exclude<CardAttachmentType, 'upload'>;

/** A file that stays in a third-party store. A card only gets a link to it. */
export interface OutsideFile
  extends Pick<CardAttachmentRecord, 'url' | 'embedUrl' | 'displayName' | 'mimeType' | 'fileSize'> {
  readonly type: OutsideFileStore;
}
