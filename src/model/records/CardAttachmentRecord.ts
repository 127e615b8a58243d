import { CardAttachmentStatus } from '../enums/CardAttachmentStatus';
import { defineRecord } from './defineRecord';
import { field, hasTypeField, synced, typeField } from './field';
import { NOT_INITIALIZED_ID } from './NOT_INITIALIZED_ID';

/** Where an attached file is stored. "upload" is the service's own storage. */
export type CardAttachmentType = 'upload' | 'dropbox' | 'google_drive' | 'box' | 'onedrive';

export class CardAttachmentRecord extends defineRecord(
  'CardAttachmentRecord',
  {
    id: field(NOT_INITIALIZED_ID),
    cardId: field(NOT_INITIALIZED_ID),
    creationDate: field(0),
    dirty: field(0),
    status: synced(CardAttachmentStatus.ACTIVE),
    displayName: field(''),
    /** The length of an audio or video file, in whole milliseconds. */
    duration: field<number | null>(null),
    /** In bytes. */
    fileSize: field<number | null>(null),
    lastUpdateDate: field<number | undefined>(undefined),
    mimeType: field<string | null>(null),
    url: field(''),
    __type: typeField('CardAttachmentRecord'),
    /** The URL of a preview that can be shown in an iframe. */
    embedUrl: synced<string | null>(null),
    type: field<CardAttachmentType>('upload'),
  },
  { required: ['id'] },
) {}

export function isCardAttachmentRecord(value: unknown): value is CardAttachmentRecord {
  return hasTypeField(value, 'CardAttachmentRecord');
}
