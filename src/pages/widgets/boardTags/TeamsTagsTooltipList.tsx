import { useI18n } from '../../../i18n/useI18n';
import type { IdSelection } from '../../data/updates/IdSelection';
import { SearchedList } from '../../kit/fields/SearchedList';
import { SearchField } from '../../kit/fields/SearchField';
import { SimpleScrollView } from '../../kit/scroll/SimpleScrollView';
import { searchByName } from '../../kit/utils/searchByName';
import { NoTagsFound } from '../labels/NoTagsFound';
import { TaskLabelsTooltipLabelsItem } from '../labels/TaskLabelsTooltipLabelsItem';
import type { BoardTag } from './tagSelection';
import './TeamsTagsTooltipList.css';

interface TeamsTagsTooltipListProps {
  tags: readonly BoardTag[];
  query: string;
  onQueryChange: (query: string) => void;
  selection: IdSelection;
  /** Whether the selection differs from the saved one, for example by a new tag. */
  isChanged: boolean;
  /** Undefined if tags can't be selected. */
  onToggle: ((tag: BoardTag) => void) | undefined;
  /** Undefined if tags can't be edited. */
  onEdit: ((tag: BoardTag) => void) | undefined;
  /** Opens the form for a new tag. Undefined if the user may not create tags. */
  onCreate: (() => void) | undefined;
  /** Called for Enter when there is nothing left to select with it. */
  onDone: () => void;
}

/** The list of a board's tags with its search field. */
export function TeamsTagsTooltipList({
  tags,
  query,
  onQueryChange,
  selection,
  isChanged,
  onToggle,
  onEdit,
  onCreate,
  onDone,
}: TeamsTagsTooltipListProps) {
  const { formatMessage } = useI18n();
  const searched = query.trim();
  const matches = searchByName(tags, searched);
  return (
    <SearchedList query={query} className="TeamsTagsTooltipList" onDone={onDone} isChanged={isChanged}>
      <SearchField
        autoFocus
        placeholder={formatMessage('_.tags.searchTags')}
        value={query}
        onChange={onQueryChange}
      />
      {matches.length > 0 ? (
        <SimpleScrollView className="TeamsTagsTooltipList__scroller">
          <ul className="TeamsTagsTooltipList__list">
            {matches.map(({ id, name, color }) => (
              <TaskLabelsTooltipLabelsItem
                key={id}
                label={{
                  id,
                  name,
                  color,
                  isSelected: selection.selected.has(id) || selection.partial.has(id),
                }}
                isMixed={selection.partial.has(id)}
                onToggle={onToggle}
                onEdit={onEdit}
              />
            ))}
          </ul>
        </SimpleScrollView>
      ) : (
        <NoTagsFound query={query.trim()} onCreate={onCreate}>
          {formatMessage(
            searched ? 'TeamsTagsTooltipList.tags-no-filter-results' : 'TeamsTagsTooltipList.tags-no-tags',
          )}
        </NoTagsFound>
      )}
    </SearchedList>
  );
}
