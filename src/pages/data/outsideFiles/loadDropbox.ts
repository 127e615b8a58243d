/*
 * Loads Dropbox's drop-ins script and types the calls that are used: a chooser that reports
 * through callbacks, and an embed whose handle must be kept for unembed.
 */
import { getOutsideOrigin } from '../../../model/config/getOutsideOrigin';
import { DROPBOX_APP_KEY } from '../../../model/config/thirdPartyServices';
import { loadOutsideScript } from './loadOutsideScript';

export interface DropboxFile {
  link: string;
  name: string;
  bytes: number;
  thumbnailLink?: string;
}

interface Dropbox {
  choose(options: { success(files: DropboxFile[]): void; cancel(): void }): void;
  /** Returns a handle for `unembed`. */
  embed(options: { link: string; file: { zoom: 'best' | 'fit' } }, container: HTMLElement): unknown;
  unembed(handle: unknown): void;
}

/**
 * The script looks up its own element by this id to read the app key.
 */
export function loadDropbox(): Promise<Dropbox> {
  return loadOutsideScript({
    src: `${getOutsideOrigin('dropbox')}/static/api/2/dropins.js`,
    globalName: 'Dropbox',
    attributes: { id: 'dropboxjs', 'data-app-key': DROPBOX_APP_KEY },
  });
}
