import type { ReactNode } from 'react';
import { useAuth } from '../../auth/useAuth';
import { SharingAvatar } from '../../kit/media/SharingAvatar';
import { SharingAvatarSize } from '../../kit/media/SharingAvatarSize';
import './SettingsMenuUser.css';

/** The user's avatar beside a name and an email address, each either text or an edit button. */
export function SettingsMenuUser({ name, email }: { name: ReactNode; email: ReactNode }) {
  const { userDetails, userEmail, userProfileImageUrl } = useAuth();
  return (
    <div className="SettingsMenuUser" data-private="lipsum">
      <SharingAvatar
        name={userDetails?.name || userEmail}
        imageUrl={userProfileImageUrl}
        size={SharingAvatarSize.SETTINGS_MENU}
        includeTitle={false}
      />
      <div className="SettingsMenuUser__texts">
        <b className="u-cut" dir="auto">
          {name}
        </b>
        <small className="u-cut">{email}</small>
      </div>
    </div>
  );
}
