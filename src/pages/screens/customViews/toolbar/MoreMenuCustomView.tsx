/*
 * Renders the menu of a custom view together with the dialogs for editing and deleting it. A menu
 * item closes the menu and records which dialog is wanted, and that one state value drives the
 * visibility of both dialogs. Export needs no dialog and runs from the menu itself. Confirming the
 * deletion removes the view and leaves for the start page.
 */
import { Download, Ellipsis, Pencil, Trash2 } from 'lucide-react';
import { useState } from 'react';
import { useNavigate } from 'react-router';
import { useI18n } from '../../../../i18n/useI18n';
import { CustomViewType } from '../../../../model/enums/CustomViewType';
import type { CustomViewRecord } from '../../../../model/records/CustomViewRecord';
import { getCustomViewMetadata } from '../../../data/customViews/CustomViewMetadata';
import { useSyncUpdateCustomViews } from '../../../data/customViews/useSyncUpdateCustomViews';
import { LazyModule, useLazyModule } from '../../../kit/hooks/LazyModule';
import { DropdownMenuItem } from '../../../kit/menus/dropdown/DropdownMenuItem';
import { ConfirmModal } from '../../../kit/modals/ConfirmModal';
import { LayoutMenuItem } from '../../../widgets/toolbar/LayoutMenuItem';
import { TasksToolBarMenu } from '../../../widgets/toolbar/TasksToolBarMenu';
import { useExportReport } from './useExportReport';

/**
 * Created once at module level, so each menu shares the same lazy module and no render makes a new
 * one.
 */
const editModule = new LazyModule(() => import('../configure/TasksToolbarEditCustomViewModal'));

/** The view's "More options" button with its menu. The dialogs are rendered here to outlive the menu. */
export function MoreMenuCustomView({ customView }: { customView: CustomViewRecord }) {
  const { formatMessage } = useI18n();
  // One value for both dialogs, so they can never be open together.
  const [dialog, setDialog] = useState<'edit' | 'delete' | null>(null);
  // Asks for the dialog's code only when editing is chosen; the dialog is not rendered until the
  // hook returns the module.
  const edit = useLazyModule(editModule, dialog === 'edit');
  // The export item closes the menu only after `exportReport` settles, so its loading state stays
  // visible. Failures are caught inside the hook, so the menu closes after those as well.
  const { isExporting, exportReport } = useExportReport(customView);
  // Undefined without metadata: the layout item is then shown and the export item is not.
  const type = getCustomViewMetadata(customView)?.type;
  const close = () => setDialog(null);
  return (
    <>
      <TasksToolBarMenu
        name={formatMessage('_.buttons.more-options')}
        icon={<Ellipsis aria-hidden />}
        renderItems={(closeMenu) => {
          // Returns a click handler for the given dialog. The menu unmounts its items on closing,
          // but the state lives in the outer component, so the dialog still opens.
          const open = (next: typeof dialog) => () => {
            closeMenu();
            setDialog(next);
          };
          return (
            <>
              {type !== CustomViewType.TIME_TRACKING && <LayoutMenuItem />}
              <DropdownMenuItem icon={<Pencil aria-hidden />} onClick={open('edit')}>
                {formatMessage('_.buttons.edit')}
              </DropdownMenuItem>
              {(type === CustomViewType.COMPLETED_TASKS || type === CustomViewType.TIME_TRACKING) && (
                <DropdownMenuItem
                  icon={<Download aria-hidden />}
                  isClickable
                  disabled={isExporting}
                  loading={isExporting}
                  onClick={() => exportReport().then(closeMenu)}
                >
                  {formatMessage('_.buttons.export')}
                </DropdownMenuItem>
              )}
              <DropdownMenuItem icon={<Trash2 aria-hidden />} onClick={open('delete')}>
                {formatMessage('TasksToolBarSettings.delete')}
              </DropdownMenuItem>
            </>
          );
        }}
      />
      {edit && (
        <edit.TasksToolbarEditCustomViewModal
          customView={customView}
          isVisible={dialog === 'edit'}
          onClose={close}
        />
      )}
      <TasksToolbarRemoveCustomViewModal
        customView={customView}
        isVisible={dialog === 'delete'}
        onCancel={close}
      />
    </>
  );
}

interface RemoveModalProps {
  customView: CustomViewRecord;
  isVisible: boolean;
  onCancel: () => void;
}

/**
 * Stays rendered while hidden, and is shown through `isVisible`.
 */
function TasksToolbarRemoveCustomViewModal({ customView, isVisible, onCancel }: RemoveModalProps) {
  const { formatMessage } = useI18n();
  const navigate = useNavigate();
  const { removeCustomView } = useSyncUpdateCustomViews();
  return (
    <ConfirmModal
      isVisible={isVisible}
      headerElement={formatMessage('TasksToolbarRemoveCustomViewModal.title', {
        customViewName: customView.name,
      })}
      mainElement={formatMessage('TasksToolbarRemoveCustomViewModal.content')}
      declineElement={formatMessage('_.buttons.cancel')}
      acceptElement={formatMessage('_.buttons.yes')}
      onDecline={onCancel}
      onAccept={() => {
        // Clears the dialog state first, then removes the view, then navigates, because the
        // current page belongs to the view that has just been removed. Neither the removal nor the
        // navigation is awaited.
        onCancel();
        removeCustomView(customView.id);
        void navigate('/');
      }}
    />
  );
}
