import { defineRecord } from '../../../model/records/defineRecord';
import { field } from '../../../model/records/field';

/** A pending or failed upload. */
export class FileAttachmentUploadStateRecord extends defineRecord('FileAttachmentUploadStateRecord', {
  /** The ID of the task or card that the file is for. */
  taskId: field<string | null>(null),
  fileId: field(''),
  /** From 0 to 100. */
  progress: field(0),
  originalFileName: field(''),
  error: field(false),
}) {}
