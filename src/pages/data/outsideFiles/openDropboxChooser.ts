import { type DropboxFile, loadDropbox } from './loadDropbox';
import type { OutsideFile } from './OutsideFile';

/** Opens Dropbox's chooser, which signs the user in by itself. Returns no files if the user cancels. */
export async function openDropboxChooser(): Promise<OutsideFile[]> {
  const dropbox = await loadDropbox();
  const files = await new Promise<DropboxFile[]>((success) => {
    dropbox.choose({ success, cancel: () => success([]) });
  });
  return files.map(({ link, name, bytes, thumbnailLink = null }) => ({
    type: 'dropbox',
    url: link,
    embedUrl: thumbnailLink,
    displayName: name,
    mimeType: 'unknown',
    fileSize: bytes,
  }));
}
