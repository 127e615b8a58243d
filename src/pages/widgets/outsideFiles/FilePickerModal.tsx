import type { ReactNode } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { BackdropCardModal } from '../../kit/modals/BackdropCardModal';
import { CardModalContent } from '../../kit/modals/CardModalContent';
import { CardModalContentHeader } from '../../kit/modals/CardModalContentHeader';
import { LoadingSpinnerIcon } from '../../kit/placeholders/LoadingSpinnerIcon';
import { OUTSIDE_FILE_STORES } from './OUTSIDE_FILE_STORES';
import './FilePickerModal.css';

interface FilePickerModalProps {
  store: 'box' | 'onedrive';
  onClose: () => void;
  /** The store's picker. A spinner is shown until there is one. */
  children: ReactNode;
}

/** The dialog around a picker that is embedded in the page. */
export function FilePickerModal({ store, onClose, children }: FilePickerModalProps) {
  const { formatMessage } = useI18n();
  return (
    <BackdropCardModal isVisible preventPointerDown onClose={onClose}>
      <CardModalContent>
        <CardModalContentHeader>{formatMessage(OUTSIDE_FILE_STORES[store])}</CardModalContentHeader>
        <div className="FilePickerModal">{children || <LoadingSpinnerIcon size="medium" />}</div>
        <p className="FilePickerModal__notice">{formatMessage('AddCardContentButton.consent.body')}</p>
      </CardModalContent>
    </BackdropCardModal>
  );
}
