/*
 * Adds a create button to the form for custom views. The form hands its parameters to the footer,
 * and a click creates the view, navigates to it by its new ID and closes the dialog.
 */
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useSyncCreateCustomView } from '../../../data/customViews/useSyncCreateCustomView';
import { ConfirmDialogButton } from '../../../kit/buttons/ConfirmDialogButton';
import { useRouterSelectCustomView } from '../../../navigation/routes/navigationHooks';
import { ConfigureCustomViewModal } from './ConfigureCustomViewModal';

interface AppSidebarCreateCustomViewModalProps {
  isVisible: boolean;
  onClose: () => void;
}

/** Creates a custom view and opens it. */
export function AppSidebarCreateCustomViewModal(props: AppSidebarCreateCustomViewModalProps) {
  const createView = useSyncCreateCustomView();
  const openView = useRouterSelectCustomView();
  return (
    <ConfigureCustomViewModal
      {...props}
      renderFooter={(params) => (
        <ConfirmDialogButton
          theme="primary"
          size="medium"
          disabled={!params}
          onClick={() => {
            // The button is disabled without parameters; the check also narrows the type for the
            // call below.
            if (!params) return;
            // The ID is available as soon as createView returns, so the view can be opened without
            // waiting.
            openView(createView(params).id);
            props.onClose();
          }}
        >
          <FormattedMessage id="_.buttons.create" />
        </ConfirmDialogButton>
      )}
    />
  );
}
