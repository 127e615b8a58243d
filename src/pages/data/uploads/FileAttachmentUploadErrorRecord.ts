import { defineRecord } from '../../../model/records/defineRecord';
import { field } from '../../../model/records/field';

export enum FileAttachmentUploadErrorType {
  FILE_SIZE_IS_TOO_BIG = 'FILE_SIZE_IS_TOO_BIG',
  UPLOAD_TYPE_NOT_ALLOWED = 'UPLOAD_TYPE_NOT_ALLOWED',
  FAILED_TO_GET_UPLOAD_REQUEST = 'FAILED_TO_GET_UPLOAD_REQUEST',
  FAILED_TO_UPLOAD = 'FAILED_TO_UPLOAD',
  OFFLINE = 'OFFLINE',
}

/** Describes a failed upload. */
export class FileAttachmentUploadErrorRecord extends defineRecord('FileAttachmentUploadErrorRecord', {
  fileId: field<string | null>(null),
  /** The ID of the task or card that the file was for. */
  taskId: field<string | null>(null),
  type: field<FileAttachmentUploadErrorType | null>(null),
  originalFileName: field(''),
}) {}
