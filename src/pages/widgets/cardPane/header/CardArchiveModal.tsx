/*
 * Wraps the general confirmation dialog with the texts and the action for archiving one card.
 * Accepting tracks the event, sets the card's status and then closes with `true`, while declining
 * closes with `false` and changes nothing.
 */
import { useI18n } from '../../../../i18n/useI18n';
import { CardStatus } from '../../../../model/enums/CardStatus';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { useSyncUpdateCards } from '../../../data/cards/useSyncUpdateCards';
import { ConfirmModal, type ConfirmModalProps } from '../../../kit/modals/ConfirmModal';

interface CardArchiveModalProps extends Pick<ConfirmModalProps, 'isVisible' | 'fromRef'> {
  card: { readonly id: string };
  /**
   * `true` means that the user confirmed and the update was issued. The update isn't awaited, so
   * it says nothing about whether it has been stored.
   */
  onClose: (isArchived: boolean) => void;
}

/** Asks for confirmation and archives the card. */
export function CardArchiveModal({ card: { id }, onClose, ...modalProps }: CardArchiveModalProps) {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  const updateCards = useSyncUpdateCards();
  return (
    <ConfirmModal
      {...modalProps}
      headerElement={formatMessage('CardArchiveModal.title')}
      mainElement={formatMessage('CardArchiveModal.content')}
      declineElement={formatMessage('_.buttons.cancel')}
      acceptElement={formatMessage('_.buttons.yes')}
      onDecline={() => onClose(false)}
      onAccept={() => {
        analytics?.track('archived_card', { extra_str1: id });
        updateCards([{ id, key: 'status', value: CardStatus.ARCHIVED }]);
        onClose(true);
      }}
    />
  );
}
