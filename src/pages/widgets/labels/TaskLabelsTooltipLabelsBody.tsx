/*
 * Filters the labels by the query and shows them as rows, or a message with an offer to create a
 * label if none are left. The query and the labels belong to the parent: typing goes up through
 * `onQueryChange` and comes back as a prop, from which the matches are worked out on each render.
 * Clicks on rows go straight to the parent's `onToggle` and `onEdit`.
 */
import { Search, X } from 'lucide-react';
import { useRef } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { sortLabelsModelViews } from '../../data/labels/sortLabelsModelViews';
import { UnsafeHeightTransition } from '../../kit/animation/UnsafeHeightTransition';
import { ButtonInlineText } from '../../kit/buttons/ButtonInlineText';
import { SearchedList } from '../../kit/fields/SearchedList';
import { TextField, type TextFieldHandle } from '../../kit/fields/TextField';
import { SimpleScrollView } from '../../kit/scroll/SimpleScrollView';
import { searchByName } from '../../kit/utils/searchByName';
import type { LabelModelView } from './LabelModelView';
import { NoTagsFound } from './NoTagsFound';
import { type LabelActions, TaskLabelsTooltipLabelsItem } from './TaskLabelsTooltipLabelsItem';
import './TaskLabelsTooltipLabelsBody.css';

const MAIN_FILTER_QUERY_MAX_LENGTH = 50;

/**
 * The inherited `onToggle` and `onEdit` aren't used here; they are collected in `actions` and
 * spread on every row.
 */
interface TaskLabelsTooltipLabelsBodyProps extends LabelActions {
  /**
   * May include deleted labels, which are filtered out before sorting and searching.
   */
  labels: readonly LabelModelView[];
  query: string;
  onQueryChange: (query: string) => void;
  /**
   * IDs of the labels that only some of the edited tasks have. An ID without a row has no effect.
   */
  mixedIds: ReadonlySet<string>;
  /** Whether anything differs from what is saved, for example by a new label. */
  isChanged: boolean;
  /** Opens the form for a new label. Undefined if the user may not create labels. */
  onCreate: (() => void) | undefined;
  /** Called for Enter when there is nothing left to select with it. */
  onDone: () => void;
}

/** The list of labels with its search field. */
export function TaskLabelsTooltipLabelsBody({
  labels,
  query,
  onQueryChange,
  mixedIds,
  isChanged,
  onCreate,
  onDone,
  ...actions
}: TaskLabelsTooltipLabelsBodyProps) {
  const { formatMessage } = useI18n();
  const field = useRef<TextFieldHandle>(null);
  // Trimmed for searching only. The field keeps the raw query, as otherwise a space typed between
  // two words would vanish at once. A query of spaces alone counts as empty, so it shows no clear
  // button.
  const searched = query.trim();
  const matches = searchByName(sortLabelsModelViews(labels.filter(({ isDeleted }) => !isDeleted)), searched);
  const placeholder = formatMessage('TaskLabelsTooltipLabelsBody.filter.placeholder');
  // The clear button disappears as soon as the query is empty and would take the focus with it, so
  // the focus is moved to the field.
  const clear = () => {
    onQueryChange('');
    field.current?.focus();
  };

  // An empty result has two causes, told apart by `searched`: with a query nothing matched,
  // without one there are no labels at all. Both offer `onCreate`.
  return (
    <SearchedList query={query} className="TaskLabelsTooltipLabelsBody" onDone={onDone} isChanged={isChanged}>
      <TextField
        ref={field}
        autoFocus
        privateInSessionReplay
        autoComplete="off"
        aria-label={placeholder}
        placeholder={placeholder}
        maxLength={MAIN_FILTER_QUERY_MAX_LENGTH}
        value={query}
        onChange={onQueryChange}
        startElement={<Search className="u-small-icon" aria-hidden />}
        endElement={
          searched !== '' && (
            <ButtonInlineText theme="faint" aria-label={formatMessage('_.buttons.clear')} onClick={clear}>
              <X className="u-small-icon" aria-hidden />
            </ButtonInlineText>
          )
        }
      />
      <SimpleScrollView className="TaskLabelsTooltipLabelsBody__scroller">
        <UnsafeHeightTransition>
          {matches.length > 0 ? (
            <ul className="TaskLabelsTooltipLabelsBody__list">
              {matches.map((label) => (
                <TaskLabelsTooltipLabelsItem
                  key={label.id}
                  label={label}
                  isMixed={mixedIds.has(label.id)}
                  {...actions}
                />
              ))}
            </ul>
          ) : (
            <NoTagsFound query={query.trim()} onCreate={onCreate}>
              {formatMessage(searched ? 'TeamsTagsTooltipList.tags-no-filter-results' : '_.tags.noTags')}
            </NoTagsFound>
          )}
        </UnsafeHeightTransition>
      </SimpleScrollView>
    </SearchedList>
  );
}
