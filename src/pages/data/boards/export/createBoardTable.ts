import type { I18nFormats } from '../../../../i18n/useI18n';
import { CardCheckListItemStatus } from '../../../../model/enums/CardCheckListItemStatus';
import { CustomFieldStatus } from '../../../../model/enums/CustomFieldStatus';
import type { BoardRecord } from '../../../../model/records/BoardRecord';
import type { CardRecord } from '../../../../model/records/CardRecord';
import type { SectionRecord } from '../../../../model/records/SectionRecord';
import type { SyncStoreSnapshot } from '../../../../model/store/SyncStoreSnapshot';
import { type CardFilter, getSectionCards } from '../../cards/getSectionCards';
import { getChildren } from '../../store/getChildren';
import { compareSiblings } from '../../updates/compareSiblings';
import { createCustomFieldCell } from './createCustomFieldCell';
import { createDateCell, type ExportCell } from './ExportCell';

/** Which cards of a board to export. */
export interface BoardCardChoice {
  readonly sections: readonly SectionRecord[];
  readonly filter?: CardFilter | undefined;
}

export interface BoardTable {
  /** The first four columns are the section, the title, the note and whether the card is completed. */
  readonly columnTitles: readonly string[];
  readonly sections: readonly {
    readonly id: string;
    readonly name: string;
    readonly rows: readonly BoardTableRow[];
  }[];
}

export interface BoardTableRow {
  readonly cardId: string;
  readonly isChecked: boolean;
  readonly cells: readonly ExportCell[];
}

interface BoardTableOptions {
  store: SyncStoreSnapshot;
  board: BoardRecord;
  choice: BoardCardChoice;
  formats: Pick<I18nFormats, 'formatMessage' | 'formatNumber'>;
  withChecklists?: boolean | undefined;
}

interface Column {
  readonly title: string;
  readonly getCell: (card: CardRecord) => ExportCell;
}

/** Returns a row for each chosen card, in the order of the board. */
export function createBoardTable(options: BoardTableOptions): BoardTable {
  const { store, choice, formats, withChecklists } = options;
  const columns = [
    ...createCardColumns(options),
    ...createCustomFieldColumns(options),
    ...(withChecklists ? createChecklistColumns(options) : []),
  ];
  return {
    columnTitles: [formats.formatMessage('_.section'), ...columns.map(({ title }) => title)],
    sections: choice.sections.map(({ id, name }) => ({
      id,
      name,
      rows: getSectionCards(store, id, choice.filter).map((card) => ({
        cardId: card.id,
        isChecked: card.isChecked,
        cells: [{ text: name }, ...columns.map(({ getCell }) => getCell(card))],
      })),
    })),
  };
}

function createCardColumns({ store, board, formats: { formatMessage } }: BoardTableOptions): Column[] {
  const getMemberName = (id: string) => board.members[id]?.name || board.members[id]?.email || [];
  const [yes, no] = [formatMessage('_.buttons.yes'), formatMessage('_.buttons.no')];
  const join = (texts: readonly string[]): ExportCell => ({ text: texts.join(', ') });
  return [
    { title: formatMessage('_.tableView.columns.title'), getCell: ({ name }) => ({ text: name }) },
    { title: formatMessage('_.tasks.note'), getCell: ({ note }) => ({ text: note }) },
    {
      title: formatMessage('_.buttons.completed'),
      getCell: ({ isChecked }) => ({ text: isChecked ? yes : no }),
    },
    { title: formatMessage('_.tasks.startDate'), getCell: ({ startDate }) => createDateCell(startDate) },
    { title: formatMessage('_.tasks.dueDate'), getCell: ({ dueDate }) => createDateCell(dueDate) },
    {
      title: formatMessage('_.tableView.columns.assignees'),
      getCell: ({ owners }) => join(owners.flatMap(getMemberName)),
    },
    {
      title: formatMessage('_.tableView.columns.tags'),
      getCell: ({ tags }) => join(tags.flatMap((id) => store.tag.get(id)?.name ?? [])),
    },
  ];
}

function createCustomFieldColumns({ store, board, formats }: BoardTableOptions): Column[] {
  const fields = [...store.customField.values()]
    .filter(({ boardId, status }) => boardId === board.id && status === CustomFieldStatus.ACTIVE)
    .sort((a, b) => a.creationDate - b.creationDate);
  const valuesByField = new Map(fields.map(({ id }) => [id, new Map<string, unknown>()]));
  for (const { customFieldId, cardId, value } of store.customFieldValue.values()) {
    valuesByField.get(customFieldId)?.set(cardId, value);
  }
  return fields.map((field) => ({
    title: field.name,
    getCell: ({ id }) => createCustomFieldCell(field, valuesByField.get(field.id)?.get(id), formats),
  }));
}

/** If a card has several checklists, their items are separated by an empty line. */
function createChecklistColumns({ store, formats: { formatMessage } }: BoardTableOptions): Column[] {
  const getChecklists = (cardId: string) =>
    getChildren(store.cardsChecklistIds, cardId, store.cardChecklist).sort(compareSiblings);
  const getItems = (checklistId: string) =>
    getChildren(store.cardsChecklistItemIds, checklistId, store.checklistItem)
      .sort(compareSiblings)
      .map(({ name, status }) => (status === CardCheckListItemStatus.CHECKED ? `✓ ${name}` : name));
  return [
    {
      title: formatMessage('PrintExportModal.excel.checklistName'),
      getCell: ({ id }) => ({
        text: getChecklists(id)
          .map(({ name }) => name)
          .join('\n'),
      }),
    },
    {
      title: formatMessage('PrintExportModal.excel.checklistItems'),
      getCell: ({ id }) => ({
        text: getChecklists(id)
          .map((checklist) => getItems(checklist.id).join('\n'))
          .join('\n\n'),
      }),
    },
  ];
}
