/** Tells the pages that a download has ended. */
export interface EndedDownloadMessage {
  name: string;
  /** The name of the folder that the file was saved in. */
  folder: string;
  isSaved: boolean;
}
