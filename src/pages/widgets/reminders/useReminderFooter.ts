import { useI18n } from '../../../i18n/useI18n';
import type { CardMenuButtonsBarFooterTabProps } from '../../kit/menus/cardMenu/CardMenuTab';
import { useBackdropModalClose } from '../../kit/modals/BackdropModalContext';

export interface ReminderFooterOptions {
  confirmText?: '_.buttons.set' | '_.buttons.ok' | undefined;
  onSet: () => void;
  /** Where there is nothing to delete, the first button cancels. */
  onDelete?: (() => void) | undefined;
  /** Without it, cancelling closes the dialog around. */
  onCancel?: (() => void) | undefined;
}

/** The two buttons below a reminder menu. */
export function useReminderFooter({
  confirmText = '_.buttons.set',
  onSet,
  onDelete,
  onCancel,
}: ReminderFooterOptions): CardMenuButtonsBarFooterTabProps {
  const { formatMessage } = useI18n();
  const close = useBackdropModalClose();
  const leaveText = onDelete ? '_.buttons.delete' : '_.buttons.cancel';
  const leave = onDelete ?? onCancel ?? close;
  return {
    options: ['leave', 'set'],
    renderButton: (option) => formatMessage(option === 'set' ? confirmText : leaveText),
    onClick: (option) => (option === 'set' ? onSet() : leave?.()),
  };
}
