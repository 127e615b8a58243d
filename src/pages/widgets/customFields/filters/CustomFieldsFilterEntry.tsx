/*
 * Renders the filter menu entry in which the user picks the custom fields that get a pill. The
 * selection is the shared list of shown field ids, so the entry follows pills that are added or
 * removed elsewhere. Clicking an option goes through the toggle, which also drops the condition of
 * a field whose pill it removes. The options form a flat list for up to one board and a list
 * grouped by board otherwise.
 */
import { upperFirst } from 'es-toolkit';
import { useAtomValue } from 'jotai';
import { SquareDashed } from 'lucide-react';
import { useI18n } from '../../../../i18n/useI18n';
import type { BoardRecord } from '../../../../model/records/BoardRecord';
import type { CustomFieldRecord } from '../../../../model/records/CustomFieldRecord';
import { BoardEmoji } from '../../boardIcon/BoardName';
import { FilterGroupList } from '../../filterMenu/FilterGroupList';
import { FilterSimpleList } from '../../filterMenu/FilterSimpleList';
import { useToggleCustomFieldFilter } from './CustomFieldFilterProvider';
import { customFieldFilterIdsAtom, isFilterableField } from './customFieldFilterAtoms';

interface CustomFieldsFilterEntryProps {
  fields: readonly CustomFieldRecord[];
  /** In display order. In a view of several boards, the fields are grouped by them. */
  boards?: readonly BoardRecord[];
}

/** Chooses the custom fields that have a filter pill. The conditions are edited in the pills. */
export function CustomFieldsFilterEntry({ fields, boards = [] }: CustomFieldsFilterEntryProps) {
  const { formatMessage } = useI18n();
  const shownIds = useAtomValue(customFieldFilterIdsAtom);
  const toggle = useToggleCustomFieldFilter();
  const filterable = fields.filter(isFilterableField);
  // Must stay below the hooks, which have to run in the same order on every render.
  if (filterable.length === 0) return null;
  const toOptions = (shown: readonly CustomFieldRecord[]) =>
    shown.map(({ id, name }) => ({ id, value: id, text: name }));
  const entry = {
    id: 'custom-fields',
    mode: 'multiple',
    text: formatMessage('CardRecurrenceModal.customFields'),
    startAdornment: <SquareDashed aria-hidden />,
    isActive: shownIds.length > 0,
    value: shownIds,
    onOptionClick: toggle,
    // Clicks are handled one field at a time by `onOptionClick`, so there is nothing left to do
    // with a whole new selection.
    onChange: () => {},
  } as const;
  if (boards.length < 2) return <FilterSimpleList {...entry} options={toOptions(filterable)} />;
  return (
    <FilterGroupList
      {...entry}
      groups={boards.flatMap((board) => {
        const { id, name } = board;
        // A filterable field whose board isn't in `boards` appears in no group.
        const options = toOptions(filterable.filter(({ boardId }) => boardId === id));
        const startAdornment = <BoardEmoji key={id} board={board} />;
        // `flatMap` flattens the empty array away, so a board without filterable fields gets no
        // heading.
        return options.length > 0
          ? { id, text: upperFirst(name), startAdornment, options, selectAllHidden: true }
          : [];
      })}
    />
  );
}
