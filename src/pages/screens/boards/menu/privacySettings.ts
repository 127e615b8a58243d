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

/** Returns only the permissions that the user has changed, because another admin may be changing the others. */
export function getChangedPermissions(
  stored: PrivacySettings,
  settings: PrivacySettings,
): NonNullable<BoardRecord['customPermissions']> {
  const { onlyAdminsCanArchiveCards: isArchivingLimited, onlyAdminsCanDeleteCards: isDeletingLimited } =
    settings;
  return {
    ...(isArchivingLimited !== stored.onlyAdminsCanArchiveCards && {
      archive_card: { [MEMBER]: !isArchivingLimited },
    }),
    ...(isDeletingLimited !== stored.onlyAdminsCanDeleteCards && {
      delete_card: { [MEMBER]: !isDeletingLimited },
    }),
  };
}
