import { isEqual } from 'es-toolkit';
import { useState } from 'react';
import type { MessageId } from '../../../../i18n/MessageId';
import { useI18n } from '../../../../i18n/useI18n';
import type { BoardRecord } from '../../../../model/records/BoardRecord';
import { useSyncBoardPublicView } from '../../../data/boards/useSyncBoardPublicView';
import { useSyncTogglePrivateBoard } from '../../../data/boards/useSyncTogglePrivateBoard';
import { useSyncUpdateBoardCustomPermissions } from '../../../data/boards/useSyncUpdateBoardCustomPermissions';
import { useDialogRequest } from '../../../data/rest/useDialogRequest';
import { ButtonsBar } from '../../../kit/buttons/ButtonsBar';
import { BackdropCardModal } from '../../../kit/modals/BackdropCardModal';
import { BoardSettingsForm, SwitchRow } from './BoardSettingsForm';
import { PublicLinkQuestion } from './PublicLinkQuestion';
import { getChangedPermissions, getPrivacySettings, type PrivacySettings } from './privacySettings';

const BUTTONS = ['cancel', 'save'];

interface Props {
  board: BoardRecord;
  isVisible: boolean;
  onClose: () => void;
}

export function TasksToolbarPrivacyAndPermissionsModal({ board, isVisible, onClose }: Props) {
  const { formatMessage } = useI18n();
  const togglePrivate = useSyncTogglePrivateBoard();
  const updateCustomPermissions = useSyncUpdateBoardCustomPermissions();
  const { syncDisablePublicView } = useSyncBoardPublicView();
  const { isBusy, run } = useDialogRequest(onClose, '_.auth.errors.unknown');

  const [isAsking, setIsAsking] = useState(false);

  const stored = getPrivacySettings(board);
  const [draft, setDraft] = useState<{ base: PrivacySettings; settings: PrivacySettings } | null>(null);
  // While saving, the first of two responses changes the board but must not flip the other switch back.
  if (draft && !isBusy && (!isVisible || !isEqual(draft.base, stored))) {
    setDraft(null);
    setIsAsking(false);
  }
  const settings = draft?.settings ?? stored;

  const save = async (shouldTurnOffLink: boolean) => {
    const permissions = getChangedPermissions(stored, settings);
    const requests = [
      settings.isPrivate !== stored.isPrivate && togglePrivate(board, settings.isPrivate),
      shouldTurnOffLink && syncDisablePublicView(board),
      !isEqual(permissions, {}) && updateCustomPermissions(board, permissions),
    ];
    // If one request fails, the dialog stays locked until the other has ended too.
    await Promise.allSettled(requests);
    await Promise.all(requests);
  };
  const startSaving = () => {
    if (settings.isPrivate && !stored.isPrivate && board.publicViewUrl) setIsAsking(true);
    else void run(() => save(false));
  };
  const renderSwitch = (name: keyof PrivacySettings, label: MessageId) => (
    <SwitchRow
      label={formatMessage(label)}
      checked={settings[name]}
      onChange={(checked) => setDraft({ base: stored, settings: { ...settings, [name]: checked } })}
    />
  );
  return (
    <BackdropCardModal isVisible={isVisible} onClose={isBusy ? undefined : onClose}>
      <BoardSettingsForm
        title={formatMessage('_.privacy-and-permissions')}
        isBusy={isBusy}
        footer={
          <ButtonsBar
            ids={BUTTONS}
            disabledIds={isBusy ? BUTTONS : isEqual(settings, stored) ? ['save'] : []}
            renderButton={(id) => formatMessage(id === 'save' ? '_.buttons.save' : '_.buttons.cancel')}
            onClick={(id) => (id === 'save' ? startSaving() : onClose())}
          />
        }
      >
        {renderSwitch('onlyAdminsCanArchiveCards', '_.customPermissions.onlyAdminsCanArchiveCards')}
        {renderSwitch('onlyAdminsCanDeleteCards', '_.customPermissions.onlyAdminsCanDeleteCards')}
        {renderSwitch('isPrivate', '_.make-private')}
      </BoardSettingsForm>
      <PublicLinkQuestion
        isVisible={isAsking}
        onCancel={() => setIsAsking(false)}
        onAnswer={(shouldTurnOff) => {
          setIsAsking(false);
          void run(() => save(shouldTurnOff));
        }}
      />
    </BackdropCardModal>
  );
}
