import { useEffect, useState } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { VelmoErrorReporter } from '../../../model/VelmoErrorReporter';
import {
  BOX_ROOT_FOLDER_ID,
  type BoxItem,
  getBoxStylesheetUrl,
  loadBox,
  shareBoxItem,
} from '../../data/outsideFiles/boxPicker';
import { getBoxAccessToken } from '../../data/outsideFiles/getBoxAccessToken';
import { useServiceRequest } from '../../data/rest/useServiceRequest';
import { briefErrorNotification } from '../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';
import { FilePickerModal } from './FilePickerModal';
import { type PickerProps, usePickerTask } from './usePickerTask';

export function BoxFilePicker({ onPick, onClose, onError }: PickerProps) {
  const toasts = useMiniToastNotifications();
  const signIn = useServiceRequest(getBoxAccessToken);
  const [session, setSession] = useState<{ token: string; box: Awaited<ReturnType<typeof loadBox>> }>();
  const [container, setContainer] = useState<HTMLElement | null>(null);

  usePickerTask(async (signal) => {
    const [token, box] = await Promise.all([signIn(signal), loadBox()]);
    setSession({ token, box });
  }, onError);

  useEffect(() => {
    if (!session || !container) return;
    const { token, box } = session;
    // The picker stays open while the links are requested, and after a failure. Choosing again adds nothing twice.
    const chosenIds = new Set<string>();
    const attach = async (item: BoxItem) => {
      chosenIds.add(item.id);
      try {
        onPick(await shareBoxItem(item, token));
      } catch (error) {
        chosenIds.delete(item.id);
        throw error;
      }
    };
    const picker = new box.FilePicker();
    picker.addListener('cancel', onClose);
    picker.addListener('choose', async (items) => {
      try {
        for (const item of items) if (!chosenIds.has(item.id)) await attach(item);
        onClose();
      } catch (error) {
        VelmoErrorReporter.captureException(error);
        toasts.set(briefErrorNotification(<FormattedMessage id="AddCardContentButton.not-attached" />));
      }
    });
    picker.show(BOX_ROOT_FOLDER_ID, token, { container, canSetShareAccess: true });
    return () => picker.hide();
  }, [session, container, onPick, onClose, toasts]);

  return (
    <>
      {/* The style sheet is removed with the picker, so that it can't affect the rest of the page. */}
      <link rel="stylesheet" href={getBoxStylesheetUrl()} />
      <FilePickerModal store="box" onClose={onClose}>
        {session && <div ref={setContainer} />}
      </FilePickerModal>
    </>
  );
}
