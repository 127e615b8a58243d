import type { MessageId } from '../../../i18n/MessageId';
import type { OutsideFileStore } from '../../data/outsideFiles/OutsideFile';

/** The stores' names, in the order in which they are offered. */
export const OUTSIDE_FILE_STORES = {
  google_drive: 'AddCardContentButton.third-party.google-drive',
  dropbox: 'AddCardContentButton.third-party.dropbox',
  onedrive: 'AddCardContentButton.third-party.microsoft-onedrive',
  box: 'AddCardContentButton.third-party.box',
} as const satisfies Record<OutsideFileStore, MessageId>;
