/*
 * Renders the table cell with the plus button, and the dialog it opens for creating a custom
 * field. A press either sets isOpen, which makes useLazyModule provide the dialog's module, or
 * shows a short notification when the member may not manage custom fields.
 */
import { Plus } from 'lucide-react';
import { useState } from 'react';
import { FormattedMessage } from '../../../../../i18n/FormattedMessage';
import { useI18n } from '../../../../../i18n/useI18n';
import type { BoardRecord } from '../../../../../model/records/BoardRecord';
import { useTeamBoardPermissions } from '../../../../data/boards/useTeamBoardPermissions';
import { IconButton } from '../../../../kit/buttons/IconButton';
import { LazyModule, useLazyModule } from '../../../../kit/hooks/LazyModule';
import { briefNotification } from '../../../../kit/toasts/briefNotification';
import { useMiniToastNotifications } from '../../../../kit/toasts/MiniToastNotificationsContext';
import { CUSTOM_FIELDS_TOUR_SELECTORS } from '../../../../widgets/customFields/tour/CUSTOM_FIELDS_TOUR_SELECTORS';
import './BoardTableMenu.css';

/**
 * Created once outside the component, so every render passes the same module object to the hook.
 */
const modalModule = new LazyModule(
  () => import('../../../../widgets/customFields/creation/CustomFieldsModal'),
);

/** The button after the last column, which adds a custom field to the board. */
export function BoardTableMenu({ board }: { board: BoardRecord }) {
  const { formatMessage } = useI18n();
  const toasts = useMiniToastNotifications();
  const { canManageCustomFields } = useTeamBoardPermissions(board);
  const [isOpen, setIsOpen] = useState(false);
  // The result can be empty while the module isn't available, so the dialog is rendered only once
  // it is there.
  const modal = useLazyModule(modalModule, isOpen);
  const open = () => {
    // The button stays enabled without the permission, because pressing it is what explains why no
    // field can be added.
    if (canManageCustomFields) setIsOpen(true);
    else
      toasts.set(
        briefNotification(
          'DEFAULT',
          <FormattedMessage id="TasksToolBarSettings.custom-fields.permissionError" />,
        ),
      );
  };
  return (
    <td className="BoardTableMenu">
      <IconButton
        size="small"
        aria-label={formatMessage('_.customFields.modal.title')}
        data-tour={CUSTOM_FIELDS_TOUR_SELECTORS.TableViewMenuButton}
        onClick={open}
      >
        <Plus aria-hidden />
      </IconButton>
      {modal && (
        <modal.CustomFieldsModal isVisible={isOpen} boardId={board.id} onDismiss={() => setIsOpen(false)} />
      )}
    </td>
  );
}
