/*
 * Puts `BoardAssigneeManager` into a modal and passes the picker's props through. The modal and
 * the picker share `onClose`, so leaving by either way reaches the same handler. Visibility
 * belongs to the caller, and also decides when the picker's code is requested.
 */
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';
import { BackdropCardModal, type BackdropCardModalProps } from '../../kit/modals/BackdropCardModal';
import { useBackdropModalHeaderId } from '../../kit/modals/BackdropModalContext';
import { preventParentDrag } from '../../kit/overlays/preventParentDrag';
import { CARD_CLICK_IGNORE_CLASSNAME } from '../../kit/utils/clickIgnore';
import type { BoardAssigneeManagerProps } from './BoardAssigneeManager';

export const assigneePickerModule = new LazyModule(() => import('./BoardAssigneeManager'));

type AssigneesDialogProps = BoardAssigneeManagerProps & Pick<BackdropCardModalProps, 'isVisible' | 'fromRef'>;

/** The assignee picker in a dialog, for a card or a checklist item. The picker is loaded on first use. */
export function AssigneesDialog({ isVisible, fromRef, ...pickerProps }: AssigneesDialogProps) {
  const picker = useLazyModule(assigneePickerModule, isVisible);
  // Until the module has arrived nothing is rendered, not even the backdrop, although `isVisible`
  // may already be true.
  if (!picker) return null;
  return (
    <BackdropCardModal
      frameLess
      preventPointerDown
      isVisible={isVisible}
      fromRef={fromRef}
      onClose={pickerProps.onClose}
    >
      <div className={CARD_CLICK_IGNORE_CLASSNAME} onPointerDown={preventParentDrag}>
        <Heading />
        <picker.BoardAssigneeManager {...pickerProps} />
      </div>
    </BackdropCardModal>
  );
}

/**
 * A component of its own, so that the hook reads the header ID inside the modal; `AssigneesDialog`
 * itself renders above it.
 */
function Heading() {
  return (
    <h2 id={useBackdropModalHeaderId()} className="u-visually-hidden">
      <FormattedMessage id="_.sharing.assign" />
    </h2>
  );
}
