import { memo } from 'react';
import { getNameInitials } from './getNameInitials';
import { SharingAvatarContent, type SharingAvatarContentProps } from './SharingAvatarContent';

/** A user's round avatar: their picture, or their initials on a coloured background. */
export const SharingAvatar = memo(function SharingAvatar(props: Omit<SharingAvatarContentProps, 'initials'>) {
  return <SharingAvatarContent {...props} initials={getNameInitials(props.name).join('')} />;
});
