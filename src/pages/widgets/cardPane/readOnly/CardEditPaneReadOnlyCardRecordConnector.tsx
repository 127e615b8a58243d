/*
 * Builds the pane's props for a card that is passed in as plain data, while its section and board
 * are looked up in the synced store. The section leads to the board, and the board id stays null
 * unless both records are found. That id decides what else is offered: the activity button and the
 * drawer need it, and the tags, assignees and custom fields receive it. Checklists and attachments
 * are passed through to `ReadOnlyCardContent` as rest props.
 */
import type { ReactNode } from 'react';
import type { RecordData } from '../../../data/rest/RecordData';
import { useSyncQueryModelById } from '../../../data/store/useSyncQueryModelById';
import { useCardDates } from '../../cardDates/useCardDates';
import { CardActivityDrawer } from '../CardActivityDrawer';
import type { CardEditPaneProps } from '../CardEditPane';
import { useCardCustomFields } from '../fields/CardEditPaneCustomFields';
import { CardActivityButton } from '../header/CardActivityButton';
import { CardBreadcrumbs } from '../header/CardBreadcrumbs';
import { ReadOnlyCardContent, type ReadOnlyCardContentProps } from './ReadOnlyCardContent';

/**
 * The inherited fields are not read by the connector. They end up in its rest parameter and are
 * forwarded as they are.
 */
interface ReadOnlyConnectorProps extends ReadOnlyCardContentProps {
  cardDto: RecordData<'card'>;
  customFieldValuesData?: readonly RecordData<'customFieldValue'>[] | undefined;
  /** Whether the activity drawer is open. */
  selectedTaskActivityId: boolean;
  /** If set, the header has the button for the activity drawer. */
  toggleCardActivityDrawer?: (() => void) | undefined;
  /**
   * Runs when the activity drawer is closed from within, whereas the header button uses
   * `toggleCardActivityDrawer`.
   */
  deselectCard: () => void;
  children: (props: CardEditPaneProps) => ReactNode;
}

/** Supplies the props of `CardEditPane` for a card from a report. Only its chat accepts input. */
export function CardEditPaneReadOnlyCardRecordConnector({
  cardDto: card,
  customFieldValuesData = [],
  selectedTaskActivityId: isActivityOpen,
  toggleCardActivityDrawer,
  deselectCard,
  children,
  ...content
}: ReadOnlyConnectorProps) {
  const sectionId = card.sectionId ?? null;
  const section = useSyncQueryModelById('section', sectionId);
  // Takes the id from the board record and not from the section, so a section whose board is not
  // in the store gives null, and the parts that need a board are left out.
  const boardId = useSyncQueryModelById('board', section?.boardId ?? null)?.id ?? null;
  const dates = useCardDates({
    startDate: card.startDate ?? null,
    dueDate: card.dueDate ?? null,
    recurrence: null,
    userReminders: null,
  });
  const customFields = useCardCustomFields(boardId);
  // With a null `boardId`, the header button and the drawer are both null. `rightPaneOpen` is tied
  // to the same condition, so an open flag without a board does not open an empty right pane.
  return children({
    isEditable: false,
    breadcrumbs: <CardBreadcrumbs boardId={boardId} sectionId={sectionId} />,
    headerButtons: boardId && toggleCardActivityDrawer && (
      <div className="CardEditPane__steadyButtons">
        <CardActivityButton isOpen={isActivityOpen} onClick={toggleCardActivityDrawer} />
      </div>
    ),
    titleData: { title: card.name ?? '' },
    assigneeData: {
      boardId,
      owners: card.owners,
      displayName: true,
      maxMembers: 1,
      sortAlphabetically: false,
    },
    dueDateData: dates,
    tagsData: { boardId, selectedTags: card.tags },
    customFieldsData: {
      customFields,
      card,
      values: new Map(customFieldValuesData.map(({ customFieldId = '', value }) => [customFieldId, value])),
    },
    noteData: { note: card.note ?? '' },
    extraContent: <ReadOnlyCardContent {...content} sectionId={sectionId} />,
    rightPaneOpen: isActivityOpen && boardId !== null,
    rightPane: boardId && (
      <CardActivityDrawer
        cardId={card.id}
        boardId={boardId}
        isVisible={isActivityOpen}
        canComment
        isUnread={false}
        onClose={deselectCard}
      />
    ),
  });
}
