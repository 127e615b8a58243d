/*
 * Shows the terms of an AI feature in a modal and passes the user's answer on as a boolean. The
 * `agreement` prop picks a list of message IDs from `TEXTS`, whose first entry becomes the heading
 * and the rest the bullet points. Only the agree button answers true.
 */
import { Sparkles } from 'lucide-react';
import type { MessageId } from '../../../i18n/MessageId';
import { useI18n } from '../../../i18n/useI18n';
import { ConfirmDialogButton } from '../../kit/buttons/ConfirmDialogButton';
import { BackdropCardModal } from '../../kit/modals/BackdropCardModal';
import { useBackdropModalHeaderId } from '../../kit/modals/BackdropModalContext';
import type { ModalProps } from '../../kit/modals/openModal';
import './AiAgreementModal.css';

/**
 * The order matters, as the title must come first. The `satisfies` type demands at least one ID in
 * each list, so the title can't be undefined, and an unknown message ID fails to compile.
 */
const TEXTS = {
  category: [
    '_.ai.categoryAgreementModal.title',
    '_.ai.categoryAgreementModal.listItem.1',
    '_.ai.categoryAgreementModal.listItem.2',
    '_.ai.categoryAgreementModal.listItem.3',
  ],
  checklist: [
    '_.ai.checklistAgreementModal.title',
    '_.ai.checklistAgreementModal.listItem.1',
    '_.ai.checklistAgreementModal.listItem.2',
    '_.ai.checklistAgreementModal.listItem.3',
    '_.ai.checklistAgreementModal.listItem.4',
  ],
  board: [
    '_.ai.boardAgreementModal.title',
    '_.ai.boardAgreementModal.listItem.1',
    '_.ai.boardAgreementModal.listItem.2',
    '_.ai.boardAgreementModal.listItem.3',
    '_.ai.boardAgreementModal.listItem.4',
  ],
} as const satisfies Record<string, readonly [MessageId, ...MessageId[]]>;

/**
 * Derived from the keys, so a new entry in `TEXTS` is accepted as an agreement at once.
 */
export type AiAgreement = keyof typeof TEXTS;

interface AiAgreementModalProps extends ModalProps<boolean> {
  agreement: AiAgreement;
}

/** Asks for consent to sharing data with an AI model. Closes with true if the user agrees. */
export function AiAgreementModal({ agreement, isVisible, onClose }: AiAgreementModalProps) {
  // Closing the modal without choosing a button counts as a refusal.
  return (
    <BackdropCardModal isVisible={isVisible} onClose={() => onClose(false)}>
      <Agreement agreement={agreement} onClose={onClose} />
    </BackdropCardModal>
  );
}

/**
 * Rendered inside `BackdropCardModal`, so the hook for the header's ID is called below the modal
 * and not in the component that creates it.
 */
function Agreement({ agreement, onClose }: Pick<AiAgreementModalProps, 'agreement' | 'onClose'>) {
  const { formatMessage } = useI18n();
  // For 'category' this gives the title and three items, for 'checklist' and 'board' four.
  const [title, ...items] = TEXTS[agreement];
  return (
    <section className="AiAgreementModal">
      <Sparkles aria-hidden />
      <h2 id={useBackdropModalHeaderId()}>{formatMessage(title)}</h2>
      <ul>
        {items.map((id) => (
          <li key={id}>{formatMessage(id)}</li>
        ))}
      </ul>
      <div className="AiAgreementModal__buttons">
        <ConfirmDialogButton onClick={() => onClose(false)}>
          {formatMessage('_.buttons.cancel')}
        </ConfirmDialogButton>
        <ConfirmDialogButton autoFocus theme="primary" onClick={() => onClose(true)}>
          {formatMessage('_.buttons.agree')}
        </ConfirmDialogButton>
      </div>
    </section>
  );
}
