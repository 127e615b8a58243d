/*
 * Renders the inside of a card's table row. It walks the board's columns in order: a fixed column
 * picks its cell component from a lookup by name, and a custom column hands its field to the
 * resolver. The fixed cells receive the row's props as they are, while columns, fields and edit
 * rights come from the board table context. Whether the checklists are unfolded is stored per card
 * in session storage, and that flag links the toggle in the title cell to the block below the
 * cells.
 */
import { Ellipsis, ListChecks, UserPlus } from 'lucide-react';
import type { MouseEvent, ReactNode, RefCallback, RefObject } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { tableViewColumnHelpers } from '../../../../model/cards/tableViewColumnHelpers';
import type { TableViewFixedColumnName } from '../../../../model/config/TABLE_VIEW_CONFIG';
import type { CardRecord } from '../../../../model/records/CardRecord';
import { useSyncCardCounts } from '../../../data/cards/useSyncCardCounts';
import { useUserSessionStorageBooleanKey } from '../../../data/settings/useUserSessionStorageBooleanKey';
import { IconButton } from '../../../kit/buttons/IconButton';
import { preventParentDrag } from '../../../kit/overlays/preventParentDrag';
import { TaskItemCheckbox } from '../../../kit/toggles/TaskItemCheckbox';
import { CARD_CLICK_IGNORE_CLASSNAME } from '../../../kit/utils/clickIgnore';
import { CardIndicatorAssigneesAutosize } from '../../../widgets/assignees/CardIndicatorAssigneesAutosize';
import { useAssignCard } from '../../../widgets/assignees/useAssignCard';
import { CardTableFileAttachments } from '../../../widgets/attachments/card/CardTableFileAttachments';
import { hasUnread, UnreadIndicator } from '../../../widgets/cards/indicators/statusIndicators';
import { CustomFieldResolver } from '../../../widgets/customFields/CustomFieldResolver';
import { useBoardTable } from './BoardTableContext';
import { CardTableChecklists } from './CardTableChecklists';
import { DueDateCell, DurationCell, StartDateCell } from './DateCells';
import { TableCell } from './TableCell';
import { TagsCell } from './TagsCell';
import './CardTableRowContent.css';

/**
 * One shape serves the row and its fixed cells, because the row spreads its own props into them. A
 * cell takes what it needs and ignores the rest.
 */
interface CellProps {
  card: CardRecord;
  isDragging: boolean;
  /** Receives the title's cell. */
  titleRef: RefCallback<HTMLElement>;
  title: ReactNode;
  isMenuOpen: boolean;
  /**
   * Owned by the caller and attached to the button in the title's cell, so it holds null until
   * that cell is mounted.
   */
  menuButton: RefObject<HTMLButtonElement | null>;
  onMenuClick: (event: MouseEvent) => void;
  onCheckedChange: (isChecked: boolean) => void;
  openActivity: () => void;
  openTags: () => void;
}

/** The cells of a card's row, in the order of the board's columns, and below them its checklists. */
export function CardTableRowContent(props: CellProps) {
  const { card, isDragging } = props;
  const { columns, fields, isEditable } = useBoardTable();
  // The toggle in the title's cell depends on the same count, so a card without checklists shows
  // neither the toggle nor the block, even if its stored flag still says open. During a drag the
  // block is left out as well, but the toggle stays.
  const hasChecklists = useSyncCardCounts(card.id).checklistsCount > 0;
  return (
    <>
      {columns.map((column) => {
        if (!tableViewColumnHelpers.isCustomField(column)) {
          // A newer version may have stored a column that doesn't exist here.
          const Cell = CELLS[column.name] as (typeof CELLS)[TableViewFixedColumnName] | undefined;
          return Cell && <Cell {...props} key={column.name} />;
        }
        // The id in a column may have no entry in the map. Such a column renders nothing, and the
        // others keep their order.
        const field = fields[column.customFieldId];
        return (
          field && (
            <TableCell key={field.id} column={field.id} className="CardTableRowContent__field">
              <span className="TableCell__content" onPointerDown={preventParentDrag}>
                <CustomFieldResolver
                  customField={field}
                  card={card}
                  disabled={!isEditable}
                  variant="tableRow"
                />
              </span>
            </TableCell>
          )
        );
      })}
      {hasChecklists && !isDragging && <Checklists card={card} />}
    </>
  );
}

/**
 * Read while a row renders, when the module has finished loading, so it can stand below the
 * component that uses it. The Record type makes the compiler demand an entry for a newly added
 * fixed column.
 */
const CELLS: Record<TableViewFixedColumnName, (props: CellProps) => ReactNode> = {
  title: TitleCell,
  assignees: AssigneesCell,
  startDate: StartDateCell,
  dueDate: DueDateCell,
  duration: DurationCell,
  tags: TagsCell,
  attachments: AttachmentsCell,
};

/**
 * The checkbox and the menu button carry the class that marks an element to be ignored by the
 * card's click handling, so ticking a card isn't also taken as a click on the card. Props that
 * aren't destructured end up in callbacks.
 */
function TitleCell({ card, titleRef, title, isMenuOpen, menuButton, ...callbacks }: CellProps) {
  const { formatMessage } = useI18n();
  const { isEditable, hasCheckboxes } = useBoardTable();
  const hasChecklists = useSyncCardCounts(card.id).checklistsCount > 0;
  return (
    <TableCell ref={titleRef} as="th" column="title">
      {hasCheckboxes && (
        <span className={`CardTableRowContent__check ${CARD_CLICK_IGNORE_CLASSNAME}`}>
          <TaskItemCheckbox
            theme="secondary"
            checked={card.isChecked}
            disabled={!isEditable}
            onClick={callbacks.onCheckedChange}
          />
        </span>
      )}
      <div className="CardTableRowContent__title">{title}</div>
      <span className="CardTableRowContent__tools">
        {hasChecklists && <ChecklistsToggle cardId={card.id} />}
        {hasUnread(card) && (
          <UnreadIndicator mentionCount={card.unreadChatMentionCount} openActivity={callbacks.openActivity} />
        )}
        <button
          ref={menuButton}
          type="button"
          className={`CardTableRowContent__menu ${CARD_CLICK_IGNORE_CLASSNAME}`}
          aria-label={formatMessage('_.buttons.more-options')}
          aria-expanded={isMenuOpen}
          onClick={callbacks.onMenuClick}
        >
          <Ellipsis aria-hidden />
        </button>
      </span>
    </TableCell>
  );
}

/**
 * A count of 0 changes just the class of the cell. The attachments control is rendered either way.
 */
function AttachmentsCell({ card: { id } }: CellProps) {
  const { isEditable } = useBoardTable();
  const isEmpty = useSyncCardCounts(id).attachmentsCount === 0;
  return (
    <TableCell column="attachments" className={isEmpty ? 'TableCell--isEmpty' : undefined}>
      <CardTableFileAttachments cardId={id} disabled={!isEditable} />
    </TableCell>
  );
}

/**
 * Defined once at module level, so the function passed down stays the same between renders.
 */
const renderEmptyAssignees = () => <UserPlus className="u-small-icon" aria-hidden />;

/**
 * Without edit rights an empty cell stays blank, because the icon would offer an action that is
 * disabled there.
 */
function AssigneesCell({ card: { id, owners, sectionId } }: CellProps) {
  const { isEditable } = useBoardTable();
  const assign = useAssignCard(id);
  return (
    <TableCell column="assignees" className={owners.length === 0 ? 'TableCell--isEmpty' : undefined}>
      <CardIndicatorAssigneesAutosize
        sectionId={sectionId}
        owners={owners}
        isEditable={isEditable}
        onChange={assign}
        emptyContent={isEditable ? renderEmptyAssignees : undefined}
      />
    </TableCell>
  );
}

/**
 * The card's id is part of the key, so cards unfold independently: card "a1" uses
 * "showChecklista1". The toggle and the block must both go through this hook, or they would read
 * different flags. Without a stored value the lists are closed.
 */
const useAreChecklistsShown = (cardId: string) =>
  useUserSessionStorageBooleanKey(`showChecklist${cardId}`, false);

function ChecklistsToggle({ cardId }: { cardId: string }) {
  const { formatMessage } = useI18n();
  const [isOpen, setIsOpen] = useAreChecklistsShown(cardId);
  return (
    <IconButton
      size="small"
      className={CARD_CLICK_IGNORE_CLASSNAME}
      isOn={isOpen}
      aria-label={formatMessage('_.checklist')}
      aria-expanded={isOpen}
      onClick={() => setIsOpen(!isOpen)}
    >
      <ListChecks aria-hidden />
    </IconButton>
  );
}

/**
 * While the flag is false this renders nothing, so the checklists of a closed card aren't mounted
 * at all. The wrapper stops a press inside the lists from starting a drag of the row.
 */
function Checklists({ card }: { card: CardRecord }) {
  const { isEditable } = useBoardTable();
  const [isOpen] = useAreChecklistsShown(card.id);
  return (
    isOpen && (
      <td className={`CardTableRowContent__checklists ${CARD_CLICK_IGNORE_CLASSNAME}`}>
        <div onPointerDown={preventParentDrag}>
          <CardTableChecklists card={card} readonly={!isEditable} />
        </div>
      </td>
    )
  );
}
