import type { ReactNode } from 'react';
import { useAuth } from '../../auth/useAuth';
import { SharingAvatar } from '../../kit/media/SharingAvatar';
import { SharingAvatarSize } from '../../kit/media/SharingAvatarSize';
import { AppSidebarProfileImage } from './AppSidebarProfileImage';
import './SettingsMenuUser.css';

/** The user's avatar, which can be replaced, beside a name and an email address, each either text or an edit button. */
export function SettingsMenuUser({ name, email }: { name: ReactNode; email: ReactNode }) {
  const { userDetails, userEmail, userProfileImageUrl } = useAuth();
  return (
    <div className="SettingsMenuUser" data-private="lipsum">
      <AppSidebarProfileImage>
        <SharingAvatar
          name={userDetails?.name || userEmail}
          imageUrl={userProfileImageUrl}
          size={SharingAvatarSize.SETTINGS_MENU}
          includeTitle={false}
        />
      </AppSidebarProfileImage>
      <div className="SettingsMenuUser__texts">
        <b className="u-cut" dir="auto">
          {name}
        </b>
        <small className="u-cut">{email}</small>
      </div>
    </div>
  );
}
