/*
 * Renders the cells of a card's row in two steps, so that scrolling stays smooth. The title cell
 * comes first, and the other columns follow in a deferred render. The counts are read once at the
 * top and handed down with the row's props, together with the column's width for the fixed cells.
 * The open state of the checklists takes another way: the toggle in the title cell and the block
 * at the end share a flag in session storage.
 */
import { Ellipsis, ListChecks } from 'lucide-react';
import { type MouseEvent, type ReactNode, type RefCallback, type RefObject, useDeferredValue } from 'react';
import { useI18n } from '../../../../../i18n/useI18n';
import { tableViewColumnHelpers } from '../../../../../model/cards/tableViewColumnHelpers';
import type { TableViewFixedColumnName } from '../../../../../model/config/TABLE_VIEW_CONFIG';
import type { CardRecord } from '../../../../../model/records/CardRecord';
import { type CardCounts, useSyncCardCounts } from '../../../../data/cards/useSyncCardCounts';
import { useUserSessionStorageBooleanKey } from '../../../../data/settings/useUserSessionStorageBooleanKey';
import { IconButton } from '../../../../kit/buttons/IconButton';
import { preventParentDrag } from '../../../../kit/overlays/preventParentDrag';
import { CARD_CLICK_IGNORE_CLASSNAME } from '../../../../kit/utils/clickIgnore';
import { CardIndicatorAssigneesAutosize } from '../../../../widgets/assignees/CardIndicatorAssigneesAutosize';
import { useAssignCard } from '../../../../widgets/assignees/useAssignCard';
import { CardTableFileAttachments } from '../../../../widgets/attachments/card/CardTableFileAttachments';
import { hasUnread, UnreadIndicator } from '../../../../widgets/cards/indicators/statusIndicators';
import { TaskItemCheckbox } from '../../../../widgets/checkbox/TaskItemCheckbox';
import { CustomFieldResolver } from '../../../../widgets/customFields/CustomFieldResolver';
import { useBoardTable } from '../BoardTableContext';
import { CardTableChecklists } from './CardTableChecklists';
import { DueDateCell, DurationCell, StartDateCell } from './DateCells';
import { renderEmptyAssignees } from './emptyCells';
import { TableCell } from './TableCell';
import { TagsCell } from './TagsCell';
import './CardTableRowContent.css';

/** The padding at both sides of a cell, in pixels. */
const CELL_PADDING = 16;

interface RowContentProps {
  card: CardRecord;
  isDragging: boolean;
  /** Receives the title's cell. */
  titleRef: RefCallback<HTMLElement>;
  title: ReactNode;
  isMenuOpen: boolean;
  menuButton: RefObject<HTMLButtonElement | null>;
  onMenuClick: (event: MouseEvent) => void;
  onCheckedChange: (isChecked: boolean) => void;
  openActivity: () => void;
  openTags: () => void;
}

/**
 * The row content adds these two itself, so its caller doesn't have to know about counts or
 * widths.
 */
interface CellProps extends RowContentProps {
  counts: CardCounts;
  /** The width inside the cell, in pixels. */
  width: number;
}

/** The cells of a card's row, in the order of the board's columns, and below them its checklists. */
export function CardTableRowContent(props: RowContentProps) {
  const { card, isDragging } = props;
  const { columns } = useBoardTable();
  // Read here once for the whole row, so the toggle, the attachments cell and the checklists block
  // work from the same numbers within a render.
  const counts = useSyncCardCounts(card.id);
  // The title is expected to be the first column. FurtherCells skips that position, and its lookup
  // has no entry for a title, so a title stored further back would not be rendered there. With no
  // columns at all, the title cell is left out.
  const [titleColumn] = columns;
  return (
    <>
      {titleColumn && <TitleCell {...props} counts={counts} width={titleColumn.width} />}
      <FurtherCells {...props} counts={counts} />
      {counts.checklistsCount > 0 && !isDragging && <Checklists card={card} />}
    </>
  );
}

/**
 * The cells after the title. They are rendered at a low priority, because their controls take much longer than a
 * frame while many rows scroll into view.
 */
function FurtherCells(props: Omit<CellProps, 'width'>) {
  const { card, counts } = props;
  const { columns, fields, isEditable } = useBoardTable();
  // On mount the deferred value starts as false, so the row first appears with just its title.
  // React then renders again in the background with true, and the value stays true for as long as
  // the row is mounted. The return has to come after the hooks, since their number must not differ
  // between the two renders.
  if (!useDeferredValue(true, false)) return null;
  return (
    <>
      {columns.slice(1).map((column) => {
        // The name is cast to one fixed key just to satisfy the compiler. At run time the real
        // name is looked up, and an unknown one gives undefined, which renders nothing.
        if (!tableViewColumnHelpers.isCustomField(column)) {
          // A newer version may have stored a column that doesn't exist here.
          const Cell = CELLS[column.name as 'tags'] as (typeof CELLS)['tags'] | undefined;
          // The cells are told the room left for their content: a column of 200 pixels passes on
          // 184.
          return (
            Cell && <Cell {...props} key={column.name} counts={counts} width={column.width - CELL_PADDING} />
          );
        }
        // A column whose field isn't in the map is skipped. Custom fields get no width, unlike the
        // fixed cells above.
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
    </>
  );
}

/**
 * The title is excluded because it is rendered separately and earlier. The component types are the
 * same for all entries, which is what makes the cast to a single key in the lookup harmless.
 */
const CELLS: Record<Exclude<TableViewFixedColumnName, 'title'>, (props: CellProps) => ReactNode> = {
  assignees: AssigneesCell,
  startDate: StartDateCell,
  dueDate: DueDateCell,
  duration: DurationCell,
  tags: TagsCell,
  attachments: AttachmentsCell,
};

/**
 * The marker class on the checkbox and the menu button makes the row's click handler return early,
 * so ticking a card or opening its menu doesn't also open the card. The callbacks object collects
 * the props that aren't named here.
 */
function TitleCell({ card, counts, titleRef, title, isMenuOpen, menuButton, ...callbacks }: CellProps) {
  const { formatMessage } = useI18n();
  const { isEditable, hasCheckboxes } = useBoardTable();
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
        {counts.checklistsCount > 0 && <ChecklistsToggle cardId={card.id} />}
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
 * The count sets just the empty class. The control is rendered with a count of 0 too, and without
 * edit rights it is disabled rather than removed.
 */
function AttachmentsCell({ card: { id }, counts, width }: CellProps) {
  const { isEditable } = useBoardTable();
  const isEmpty = counts.attachmentsCount === 0;
  return (
    <TableCell column="attachments" className={isEmpty ? 'TableCell--isEmpty' : undefined}>
      <CardTableFileAttachments cardId={id} disabled={!isEditable} width={width} />
    </TableCell>
  );
}

/**
 * Owners and section come from the card, while a change goes through the hook bound to the card's
 * id. On a read-only board an empty cell shows no icon, as nobody could be added there.
 */
function AssigneesCell({ card: { id, owners, sectionId }, width }: CellProps) {
  const { isEditable } = useBoardTable();
  const assign = useAssignCard(id);
  return (
    <TableCell column="assignees" className={owners.length === 0 ? 'TableCell--isEmpty' : undefined}>
      <CardIndicatorAssigneesAutosize
        width={width}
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
 * The default is closed. The id in the key keeps cards apart, so card "a1" has the flag
 * "showChecklista1". Both components below must use this hook, because the flag is their sole
 * connection.
 */
const useAreChecklistsShown = (cardId: string) =>
  useUserSessionStorageBooleanKey(`showChecklist${cardId}`, false);

/**
 * Writes the flag and nothing else. The block at the end of the row reads it by itself, so no
 * callback has to pass through the row.
 */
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
 * A closed card doesn't mount its checklists, which spares their drag area and store subscriptions
 * in a long table. Inside an open block, the marker class keeps clicks from reaching the card, and
 * the wrapper keeps a press from dragging the row, so that items can be dragged instead.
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
