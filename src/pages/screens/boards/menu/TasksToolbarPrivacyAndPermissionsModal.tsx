import { isEqual } from 'es-toolkit';
import { useState } from 'react';
import type { MessageId } from '../../../../i18n/MessageId';
import { useI18n } from '../../../../i18n/useI18n';
import type { BoardRecord } from '../../../../model/records/BoardRecord';
import { useSyncTogglePrivateBoard } from '../../../data/boards/useSyncTogglePrivateBoard';
import { useSyncUpdateBoardCustomPermissions } from '../../../data/boards/useSyncUpdateBoardCustomPermissions';
import { useDialogRequest } from '../../../data/rest/useDialogRequest';
import { ButtonsBar } from '../../../kit/buttons/ButtonsBar';
import { BackdropCardModal } from '../../../kit/modals/BackdropCardModal';
import { BoardSettingsForm, SwitchRow } from './BoardSettingsForm';
import { getPrivacySettings, type PrivacySettings, toCustomPermissions } from './privacySettings';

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
  const { isBusy, run } = useDialogRequest(onClose, '_.auth.errors.unknown');

  const stored = getPrivacySettings(board);
  const [draft, setDraft] = useState<{ base: PrivacySettings; settings: PrivacySettings } | null>(null);
  // While saving, the first of two responses changes the board but must not flip the other switch back.
  if (draft && !isBusy && (!isVisible || !isEqual(draft.base, stored))) setDraft(null);
  const settings = draft?.settings ?? stored;

  const save = async () => {
    const arePermissionsChanged = !isEqual({ ...settings, isPrivate: stored.isPrivate }, stored);
    const requests = [
      settings.isPrivate !== stored.isPrivate && togglePrivate(board, settings.isPrivate),
      arePermissionsChanged && updateCustomPermissions(board, toCustomPermissions(board, settings)),
    ];
    // If one request fails, the dialog stays locked until the other has ended too.
    await Promise.allSettled(requests);
    await Promise.all(requests);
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
            onClick={(id) => (id === 'save' ? void run(save) : onClose())}
          />
        }
      >
        {renderSwitch('onlyAdminsCanArchiveCards', '_.customPermissions.onlyAdminsCanArchiveCards')}
        {renderSwitch('onlyAdminsCanDeleteCards', '_.customPermissions.onlyAdminsCanDeleteCards')}
        {renderSwitch('isPrivate', '_.make-private')}
      </BoardSettingsForm>
    </BackdropCardModal>
  );
}
