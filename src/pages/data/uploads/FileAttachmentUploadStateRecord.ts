import { defineRecord } from '../../../model/records/defineRecord';
import { field } from '../../../model/records/field';

/** A file on its way to the service, or one that failed. */
export class FileAttachmentUploadStateRecord extends defineRecord('FileAttachmentUploadStateRecord', {
  /** The task or card it is for. */
  taskId: field<string | null>(null),
  fileId: field(''),
  /** In per cent. */
  progress: field(0),
  originalFileName: field(''),
  error: field(false),
}) {}
