import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { ConfirmModal } from '../../../kit/modals/ConfirmModal';

export type SectionAction =
  | { readonly type: 'archiveCards' | 'archiveSection' }
  | { readonly type: 'moveCards'; readonly target: { readonly id: string; readonly name: string } };

interface SectionConfirmationProps {
  action: SectionAction;
  isVisible: boolean;
  onDecline: () => void;
  onAccept: () => void;
  onLeave?: (() => void) | undefined;
}

/** Asks before an action that affects a whole section. */
export function SectionConfirmation({ action, ...modalProps }: SectionConfirmationProps) {
  return (
    <ConfirmModal
      {...modalProps}
      headerElement={<FormattedMessage id={`SectionMenu.${action.type}Modal.title`} />}
      mainElement={
        action.type === 'moveCards' ? (
          <FormattedMessage
            id="SectionMenu.moveCardsModal.content"
            values={{ sectionName: <bdi>{action.target.name}</bdi> }}
          />
        ) : (
          <FormattedMessage id={`SectionMenu.${action.type}Modal.content`} />
        )
      }
      declineElement={<FormattedMessage id="_.buttons.cancel" />}
      acceptElement={<FormattedMessage id="_.buttons.yes" />}
    />
  );
}
