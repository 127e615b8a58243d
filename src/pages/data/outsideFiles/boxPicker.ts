/*
 * Loads Box's file picker and gives a chosen item a public link, so that it can be attached to a
 * card as an OutsideFile. The stylesheet and the script are built from one versioned path, so they
 * stay in step when that version changes. The token passed to the picker's show method and the one
 * passed to shareBoxItem both have to let the user reach the item, and sharing needs write access.
 */
import { getOutsideOrigin } from '../../../model/config/getOutsideOrigin';
import { fetchUncached } from '../../kit/utils/fetchUncached';
import { createHttpErrorWithText } from '../rest/createHttpError';
import { loadOutsideScript } from './loadOutsideScript';
import type { OutsideFile } from './OutsideFile';

export interface BoxItem {
  id: string;
  name: string;
  size: number;
}

interface BoxPicker {
  show(
    folderId: string,
    token: string,
    options: { container: HTMLElement; canSetShareAccess: boolean },
  ): void;
  hide(): void;
  addListener(event: 'choose', listener: (items: BoxItem[]) => void): void;
  addListener(event: 'cancel', listener: () => void): void;
}

export const BOX_ROOT_FOLDER_ID = '0';

const getElementsUrl = (file: string) =>
  `${getOutsideOrigin('box-elements')}/platform/elements/20.0.0/en-US/${file}`;

export function getBoxStylesheetUrl(): string {
  return getElementsUrl('picker.css');
}

export function loadBox(): Promise<{ FilePicker: new () => BoxPicker }> {
  return loadOutsideScript({ src: getElementsUrl('picker.js'), globalName: 'Box' });
}

/** Makes the file available to everyone who has its link. */
export async function shareBoxItem({ id, name, size }: BoxItem, token: string): Promise<OutsideFile> {
  // The fields parameter asks Box to return the shared link, which a plain update doesn't promise
  // to include.
  const response = await fetchUncached(
    `${getOutsideOrigin('box-api')}/2.0/files/${encodeURIComponent(id)}?fields=shared_link`,
    {
      method: 'PUT',
      headers: { Authorization: `Bearer ${token}`, 'Content-Type': 'application/json' },
      body: JSON.stringify({ shared_link: { access: 'open', permissions: { can_download: true } } }),
    },
  );
  if (!response.ok) throw await createHttpErrorWithText(response, 'shareBoxItem');
  const url: string | undefined = (await response.json()).shared_link?.url;
  if (!url) throw new Error('shareBoxItem(): the response has no link');
  // The embeddable page has the same link with a longer path, so "/s/abc" becomes "/embed/s/abc".
  // Just the first "/s/" is replaced.
  const embedUrl = url.replace('/s/', '/embed/s/');
  return { type: 'box', url, embedUrl, displayName: name, mimeType: 'unknown', fileSize: size };
}
