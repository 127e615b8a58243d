/*
 * Shows a sticky whose button fetches the workspace's invite link, copies it and then closes the
 * offer. The sticky is given no large form, so the button in the small one does all the work. A
 * failure leaves the offer open for another try.
 */
import { useState } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useI18n } from '../../../../i18n/useI18n';
import { captureException } from '../../../../model/utils/captureException';
import { RequestErrorMessage } from '../../../data/rest/RequestErrorMessage';
import { useSyncWorkspaceInviteUrl } from '../../../data/workspaces/useSyncWorkspaceInviteUrl';
import { ButtonRounded } from '../../../kit/buttons/ButtonRounded';
import { useCopyLink } from '../../../kit/buttons/copy/useCopyLink';
import { Sticky2 } from '../../../kit/sticky/Sticky2';
import { briefNotification } from '../../../kit/toasts/briefNotification';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';
import { StickyOffer } from './StickyOffer';
import { InvitePicture } from './stickyPictures';

interface CopyInviteLinkProps {
  workspaceId: string;
  onClose: () => void;
}

/** Offers the workspace's invite link until the user has copied it. */
export function CopyInviteLink({ workspaceId, onClose }: CopyInviteLinkProps) {
  const title = useI18n().formatMessage('_.onboarding.copyInviteLink.thumbnailTitle');
  const toasts = useMiniToastNotifications();
  const fetchInviteUrl = useSyncWorkspaceInviteUrl();
  const copyLink = useCopyLink();
  const [isLoading, setIsLoading] = useState(false);

  async function copy(): Promise<void> {
    setIsLoading(true);
    try {
      // The link isn't requested until the click. The result of copyLink decides what follows: if
      // it is falsy, the offer stays open and no error is shown from here.
      if (await copyLink(await fetchInviteUrl(workspaceId))) onClose();
    } catch (error) {
      // A throw from the request or from the copying skips onClose and ends here, where it is both
      // reported and shown.
      captureException(error);
      toasts.set(briefNotification('ERROR', <RequestErrorMessage error={error} />));
    } finally {
      // Runs after success and failure alike, so the button doesn't stay in its loading state.
      setIsLoading(false);
    }
  }

  return (
    <Sticky2 label={title} onClose={onClose}>
      {{
        thumbnail: (
          <StickyOffer
            picture={<InvitePicture />}
            title={title}
            action={
              <ButtonRounded size="small" isLoading={isLoading} onClick={() => void copy()}>
                <FormattedMessage id="_.onboarding.copyInviteLink.thumbnailAction" />
              </ButtonRounded>
            }
          />
        ),
      }}
    </Sticky2>
  );
}
