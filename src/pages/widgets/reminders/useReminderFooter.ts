import { useI18n } from '../../../i18n/useI18n';
import type { CardMenuButtonsBarFooterTabProps } from '../../kit/menus/cardMenu/CardMenuTab';
import { useBackdropModalClose } from '../../kit/modals/BackdropModalContext';

export interface ReminderFooterOptions {
  confirmText?: '_.buttons.set' | '_.buttons.ok' | undefined;
  onSet: () => void;
  /** Without this callback, the first button is "Cancel" instead of "Delete". */
  onDelete?: (() => void) | undefined;
  /** Defaults to closing the enclosing dialog. */
  onCancel?: (() => void) | undefined;
}

/** Returns the props for the two footer buttons of a reminder menu. */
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
