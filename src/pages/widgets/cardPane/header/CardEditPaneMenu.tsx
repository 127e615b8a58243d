/*
 * Builds the menu of actions for an open card and hosts the dialogs that some of them lead to.
 * Which entries appear depends on the card's state, the user's rights and the type of workspace.
 * Each handler defined here closes the menu first and then acts, either directly, as with copying
 * the link, or by setting a flag that opens a dialog. Those dialogs are rendered next to the menu
 * and not inside it, so they survive its closing.
 */
import { useAtomValue } from 'jotai';
import { Archive, Link, SquareDashed, Timer } from 'lucide-react';
import { useRef, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { MyDayReferencedObjectType } from '../../../../model/enums/MyDayReferencedObjectType';
import { WorkspaceTypeT } from '../../../../model/enums/WorkspaceTypeT';
import type { BoardRecord } from '../../../../model/records/BoardRecord';
import { spaceSelectors } from '../../../data/workspaces/spaceSelectors';
import { LazyModule, useLazyModule } from '../../../kit/hooks/LazyModule';
import { DropdownMenu } from '../../../kit/menus/dropdown/DropdownMenu';
import { MoreButton } from '../../../kit/menus/MoreButton';
import { useContextMenu } from '../../../kit/menus/useContextMenu';
import { briefNotification } from '../../../kit/toasts/briefNotification';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';
import { CardArchiveModal } from '../../cards/CardArchiveModal';
import { useCopyCardLink } from '../../cards/menu/useCopyCardLink';
import { MyDayMenuItem } from '../../myDay/MyDayMenuItem';
import { useOpenTimesheet } from '../../timeTracking/useOpenTimesheet';

/**
 * Shared at module level and loaded when the field settings are first opened, since few visits to
 * a card need them.
 */
const fieldSettingsModule = new LazyModule(() => import('../../customFields/settings/EditCustomFieldsModal'));

interface CardEditPaneMenuProps {
  cardId: string;
  board: BoardRecord;
  hasTimesheet: boolean;
  isArchived: boolean;
  isEditable: boolean;
  /**
   * Separate from `isEditable`: that one decides whether the archive entry is shown, this one
   * whether choosing it works.
   */
  canArchive: boolean;
  /**
   * Called once the user has confirmed, not when the entry is clicked.
   */
  onArchived: () => void;
  onRemoveFromMyDay: (() => void) | undefined;
}

/** The "More options" button of the card pane. */
export function CardEditPaneMenu({
  cardId,
  board,
  hasTimesheet,
  isArchived,
  isEditable,
  canArchive,
  onArchived,
  onRemoveFromMyDay,
}: CardEditPaneMenuProps) {
  const { formatMessage } = useI18n();
  const toasts = useMiniToastNotifications();
  const copyLink = useCopyCardLink();
  const openTimesheet = useOpenTimesheet();
  const menu = useContextMenu({ enabled: false });
  // Serves as the anchor for the timesheet and both dialogs. The clicked menu entry couldn't do
  // this, because the menu is closed by the time they open.
  const button = useRef<HTMLButtonElement>(null);
  const [isArchiveModalOpen, setIsArchiveModalOpen] = useState(false);

  const [areFieldsOpen, setAreFieldsOpen] = useState(false);
  // The module is requested when the flag turns true, and the dialog is rendered only once it has
  // arrived.
  const fieldSettings = useLazyModule(fieldSettingsModule, areFieldsOpen);
  // If the workspace isn't found the comparison is false, so the custom fields entry is shown.
  const isFamily = useAtomValue(spaceSelectors.byBoardId(board.id))?.spaceType === WorkspaceTypeT.Family;

  const openFields = () => {
    menu.close();
    setAreFieldsOpen(true);
  };
  const copy = () => {
    menu.close();
    copyLink(cardId);
  };
  const showTimesheet = () => {
    menu.close();
    // The ref is read at click time, when the button is mounted, and not during render.
    openTimesheet(cardId, button.current);
  };
  const archive = () => {
    menu.close();
    // A user who may edit but not archive still sees the entry and gets an explanation as a toast,
    // instead of finding the action missing.
    if (canArchive) setIsArchiveModalOpen(true);
    else toasts.set(briefNotification('ERROR', formatMessage('_.errors.archiveAdmin')));
  };
  return (
    <>
      <MoreButton menu={menu} ref={button} />
      {menu.renderMenu(
        <>
          {!isArchived && (
            <MyDayMenuItem
              id={cardId}
              type={MyDayReferencedObjectType.VELMO_CARD}
              source="card_view"
              hideMenu={menu.close}
              onRemoveFromMyDay={onRemoveFromMyDay}
            />
          )}
          <DropdownMenu.Item icon={<Link aria-hidden />} onClick={copy}>
            {formatMessage('_.buttons.copyLink')}
          </DropdownMenu.Item>
          {hasTimesheet && (
            <DropdownMenu.Item icon={<Timer aria-hidden />} onClick={showTimesheet}>
              {formatMessage('CardEditPane.time-sheet')}
            </DropdownMenu.Item>
          )}
          {!isFamily && (
            <DropdownMenu.Item icon={<SquareDashed aria-hidden />} onClick={openFields}>
              {formatMessage('CardRecurrenceModal.customFields')}
            </DropdownMenu.Item>
          )}
          {isEditable && (
            <DropdownMenu.Item icon={<Archive aria-hidden />} onClick={archive}>
              {formatMessage('_.buttons.archive')}
            </DropdownMenu.Item>
          )}
        </>,
      )}
      {fieldSettings && (
        <fieldSettings.EditCustomFieldsModal
          isVisible={areFieldsOpen}
          fromRef={button}
          board={board}
          onClose={() => setAreFieldsOpen(false)}
        />
      )}
      <CardArchiveModal
        isVisible={isArchiveModalOpen}
        fromRef={button}
        card={{ id: cardId }}
        onClose={(isNowArchived) => {
          // The dialog is closed before `onArchived` runs, whatever the answer was, so the flag is
          // already reset if the parent reacts by closing the pane. After a cancel the parent
          // hears nothing.
          setIsArchiveModalOpen(false);
          if (isNowArchived) onArchived();
        }}
      />
    </>
  );
}
