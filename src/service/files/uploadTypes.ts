const EXECUTABLE_TYPES =
  /^application\/(x-ms(download|dos-program|i)|x-(sh|executable|bat)|vnd\.microsoft\.portable-executable)$/i;

const MIME_TYPE = /^[\w.+-]+\/[\w.+-]+(;[\x20-\x7e]*)?$/;

/** Uploaders choose the type of a file. Returns the general type for a malformed or missing one. */
export function toMimeType(type: string): string {
  return MIME_TYPE.test(type) ? type : 'application/octet-stream';
}

/** Whether files of this type run when they are opened. They can't be uploaded. */
export function isProgram(mimeType: string): boolean {
  return EXECUTABLE_TYPES.test(mimeType);
}
