import { defineRecord } from './defineRecord';
import { field } from './field';
import { NOT_INITIALIZED_ID } from './NOT_INITIALIZED_ID';

/** A file attached to a task. */
export class FileAttachmentRecord extends defineRecord(
  'FileAttachmentRecord',
  {
    id: field(NOT_INITIALIZED_ID),
    creationDate: field<number | null>(null),
    /** 0 or 1. */
    deleted: field(0),
    dirty: field(0),
    displayName: field(''),
    /** The length of an audio or video file, in whole milliseconds. */
    duration: field<number | null>(null),
    /** In bytes. */
    fileSize: field<number | null>(null),
    globalTaskId: field(NOT_INITIALIZED_ID),
    lastUpdateDate: field<number | undefined>(undefined),
    lat: field<number | null>(null),
    lng: field<number | null>(null),
    mimeType: field<string | null>(null),
    uploaderId: field<string | null>(null),
    uploaderName: field<string | null>(null),
    url: field(''),
  },
  { required: ['globalTaskId', 'id'] },
) {}
