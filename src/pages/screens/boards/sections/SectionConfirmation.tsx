/*
 * Builds the question for one `SectionAction` and passes the visibility and the callbacks on to
 * `ConfirmModal`. It keeps no state and changes no data: the parent decides what each answer does.
 */
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useI18n } from '../../../../i18n/useI18n';
import { ConfirmModal } from '../../../kit/modals/ConfirmModal';

/**
 * `type` is also part of the message IDs: 'archiveCards' gives
 * 'SectionMenu.archiveCardsModal.title'. A new type needs matching messages.
 */
export type SectionAction = {
  /** The number of affected cards. The board's filter may hide most of them. */
  readonly count: number;
} & (
  | { readonly type: 'archiveCards' | 'archiveSection' }
  | { readonly type: 'moveCards'; readonly target: { readonly id: string; readonly name: string } }
);

interface SectionConfirmationProps {
  action: SectionAction;
  isVisible: boolean;
  onDecline: () => void;
  onAccept: () => void;
  onLeave?: (() => void) | undefined;
}

/** Asks before an action that affects a whole section. */
export function SectionConfirmation({ action, ...modalProps }: SectionConfirmationProps) {
  const { formatNumber } = useI18n();
  // The total appears from 2 cards up. With 0 or 1 the question stands alone.
  const { count } = action;
  // `bdi` isolates the section's name, so a right-to-left name doesn't reorder the sentence around
  // it.
  const question =
    action.type === 'moveCards' ? (
      <FormattedMessage
        id="SectionMenu.moveCardsModal.content"
        values={{ sectionName: <bdi>{action.target.name}</bdi> }}
      />
    ) : (
      <FormattedMessage id={`SectionMenu.${action.type}Modal.content`} />
    );
  return (
    <ConfirmModal
      {...modalProps}
      headerElement={<FormattedMessage id={`SectionMenu.${action.type}Modal.title`} />}
      mainElement={
        <>
          {question}
          {count > 1 && (
            <>
              <br />
              <FormattedMessage id="PrintExportModal.tasksTotal" values={{ count: formatNumber(count) }} />
            </>
          )}
        </>
      }
      declineElement={<FormattedMessage id="_.buttons.cancel" />}
      acceptElement={<FormattedMessage id="_.buttons.yes" />}
    />
  );
}
