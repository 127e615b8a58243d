/*
 * Shows the user's name as a button and lets a dialog change it. The name comes from the
 * authentication state and is never copied into local state, so the button shows a new name only
 * once that state has it. While an update is running, the button shows a spinner and ignores
 * clicks.
 */
import { Pencil } from 'lucide-react';
import { useRef, useState } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { useI18n } from '../../../i18n/useI18n';
import { CATEGORY_NAME_MAX_LENGTH } from '../../../model/config/limits';
import { useAuth } from '../../auth/useAuth';
import { useAuthUpdateUserDetails } from '../../auth/useAuthUpdateUserDetails';
import { BareButton } from '../../kit/buttons/BareButton';
import { TextFieldDialog } from '../../kit/modals/TextFieldDialog';
import { LoadingSpinnerIcon } from '../../kit/placeholders/LoadingSpinnerIcon';

/** Shows the user's name. A click opens a dialog that changes it. */
export function UserNameButton() {
  const { userDetails } = useAuth();
  const { isRunning, updateUserDetails } = useAuthUpdateUserDetails();
  const [isOpen, setIsOpen] = useState(false);
  const button = useRef<HTMLButtonElement>(null);
  const title = useI18n().formatMessage('AppSidebarUserRenameContent.title');
  // A missing name becomes an empty string. The dialog then starts empty, and the button falls
  // back to the title as its text.
  const name = userDetails?.name ?? '';
  const close = () => setIsOpen(false);
  return (
    <>
      <BareButton
        ref={button}
        aria-disabled={isRunning}
        aria-haspopup="dialog"
        onClick={() => !isRunning && setIsOpen(true)}
      >
        <span className="u-cut">{name || title}</span>
        {isRunning ? <LoadingSpinnerIcon /> : <Pencil className="u-small-icon" aria-hidden />}
      </BareButton>
      <TextFieldDialog
        isVisible={isOpen}
        fromRef={button}
        title={title}
        label={title}
        initialText={name}
        maxLength={CATEGORY_NAME_MAX_LENGTH}
        submitElement={<FormattedMessage id="_.buttons.save" />}
        onSubmit={(newName) => {
          // Closes without waiting for the update, whose progress the button shows instead.
          close();
          // Submitting the name as it was sends no request.
          if (newName !== name) updateUserDetails({ name: newName });
        }}
        onClose={close}
      />
    </>
  );
}
