/*
 * Shows one card of a report in a read-only pane that is loaded on demand. The parent owns the
 * state: `opened` says which card is shown and whether its activity is open, and closing or
 * toggling only calls `onChange` with the next value. The pane's lists are cut out of the report,
 * with EMPTY where the report has none.
 */
import { EMPTY } from '../../../../base/EMPTY';
import type { CompletedTasksReport } from '../../../data/customViews/useSyncCustomViewCompletedTasks';
import type { RecordData } from '../../../data/rest/RecordData';
import { LazyModule, useLazyModule } from '../../../kit/hooks/LazyModule';
import { BackdropModal } from '../../../kit/modals/BackdropModal';

/**
 * Both modules load in parallel and are merged into one object, so the pane and its connector
 * become available together.
 */
const paneModule = new LazyModule(async () => {
  const [pane, connector] = await Promise.all([
    import('../../../widgets/cardPane/CardEditPane'),
    import('../../../widgets/cardPane/readOnly/CardEditPaneReadOnlyCardRecordConnector'),
  ]);
  return { ...pane, ...connector };
});

export interface OpenedReportCard {
  readonly card: RecordData<'card'>;
  readonly isActivityOpen: boolean;
}

interface CompletedCardModalProps {
  report: CompletedTasksReport | null;
  opened: OpenedReportCard | null;
  onChange: (opened: OpenedReportCard | null) => void;
}

/** Shows a completed card from the report's own data. */
export function CompletedCardModal({ report, opened, onChange }: CompletedCardModalProps) {
  const pane = useLazyModule(paneModule, opened !== null);
  const close = () => onChange(null);
  // Narrows checklists, attachments and field values to the open card. The checklist items are
  // passed on whole, including those of other cards.
  const isOfCard = ({ cardId }: { readonly cardId?: string | undefined }) => cardId === opened?.card.id;
  if (!pane) return null;
  // With no open card the modal is still rendered, but invisible and empty.
  return (
    <BackdropModal isVisible={opened !== null} onClose={close}>
      {opened && (
        <pane.CardEditPaneReadOnlyCardRecordConnector
          cardDto={opened.card}
          checklistsData={report?.card_checklists?.filter(isOfCard) ?? EMPTY}
          checklistItemsData={report?.card_checklist_items ?? EMPTY}
          attachmentsData={report?.card_attachments?.filter(isOfCard) ?? EMPTY}
          customFieldValuesData={report?.custom_field_values?.filter(isOfCard) ?? EMPTY}
          selectedTaskActivityId={opened.isActivityOpen}
          toggleCardActivityDrawer={() => onChange({ ...opened, isActivityOpen: !opened.isActivityOpen })}
          deselectCard={close}
        >
          {(paneProps) => <pane.CardEditPane {...paneProps} closeModal={close} />}
        </pane.CardEditPaneReadOnlyCardRecordConnector>
      )}
    </BackdropModal>
  );
}
