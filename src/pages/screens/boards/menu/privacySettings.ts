import { BoardPermissionLevel } from '../../../../model/enums/BoardPermissionLevel';
import type { BoardRecord } from '../../../../model/records/BoardRecord';

const { MEMBER } = BoardPermissionLevel;

export interface PrivacySettings {
  readonly onlyAdminsCanArchiveCards: boolean;
  readonly onlyAdminsCanDeleteCards: boolean;
  readonly isPrivate: boolean;
}

export function getPrivacySettings({ customPermissions, isPrivate }: BoardRecord): PrivacySettings {
  return {
    onlyAdminsCanArchiveCards: customPermissions?.archive_card?.[MEMBER] === false,
    onlyAdminsCanDeleteCards: customPermissions?.delete_card?.[MEMBER] === false,
    isPrivate,
  };
}

/** Returns the board's custom permissions with the two entries for members replaced. */
export function toCustomPermissions(
  { customPermissions }: BoardRecord,
  settings: PrivacySettings,
): BoardRecord['customPermissions'] {
  return {
    ...customPermissions,
    archive_card: { ...customPermissions?.archive_card, [MEMBER]: !settings.onlyAdminsCanArchiveCards },
    delete_card: { ...customPermissions?.delete_card, [MEMBER]: !settings.onlyAdminsCanDeleteCards },
  };
}
