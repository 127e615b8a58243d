import { getOutsideOrigin } from '../../../model/config/getOutsideOrigin';
import { DROPBOX_APP_KEY } from '../../../model/config/thirdPartyServices';
import { loadOutsideScript } from './loadOutsideScript';
import type { OutsideFile } from './OutsideFile';

interface DropboxFile {
  link: string;
  name: string;
  bytes: number;
  thumbnailLink?: string;
}

interface Dropbox {
  choose(options: { success(files: DropboxFile[]): void; cancel(): void }): void;
}

/** Opens Dropbox's chooser, which signs the user in by itself. Returns no files if the user cancels. */
export async function openDropboxChooser(): Promise<OutsideFile[]> {
  const dropbox = await loadOutsideScript<Dropbox>({
    src: `${getOutsideOrigin('dropbox')}/static/api/2/dropins.js`,
    globalName: 'Dropbox',
    attributes: { id: 'dropboxjs', 'data-app-key': DROPBOX_APP_KEY },
  });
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
