import { memo } from 'react';
import { getNameInitials } from './getNameInitials';
import { SharingAvatarContent, type SharingAvatarContentProps } from './SharingAvatarContent';

/** A person, as a round picture or as coloured initials. */
export const SharingAvatar = memo(function SharingAvatar(props: Omit<SharingAvatarContentProps, 'initials'>) {
  return <SharingAvatarContent {...props} initials={getNameInitials(props.name).join('')} />;
});
