/*
 * Shows the archive of completed tasks in the settings, with totals on top, a search, and a footer
 * to export or delete everything. The loaded tasks are filtered by the debounced text, grouped by
 * day into a flat list of headings and tasks, and rendered by a virtualized list. Further pages
 * are requested while scrolling or by the spinner at the end, and each row restores its task
 * through the same hook that loaded it.
 */
import { type UIEvent, useCallback, useMemo, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import type { TaskRecord } from '../../../../model/records/TaskRecord';
import { useSyncCategoriesNames } from '../../../data/categories/useSyncCategoriesNames';
import { type DoneTaskItem, filterDoneTasks, groupDoneTasks } from '../../../data/doneTasks/doneTaskGroups';
import { useDoneTasks } from '../../../data/doneTasks/useDoneTasks';
import { LoadFailure } from '../../../data/rest/LoadFailure';
import { RequestErrorMessage } from '../../../data/rest/RequestErrorMessage';
import { useSyncSpaces } from '../../../data/workspaces/useSyncSpaces';
import { SearchField } from '../../../kit/fields/SearchField';
import { useDebounce } from '../../../kit/hooks/useDebounce';
import { usePreviousValue } from '../../../kit/hooks/usePreviousValue';
import { VirtualizedTransitionGroup } from '../../../kit/lists/VirtualizedTransitionGroup';
import { ListMessage } from '../../../kit/placeholders/ListMessage';
import { SimpleScrollView } from '../../../kit/scroll/SimpleScrollView';
import { LoadMoreSpinner } from '../../../widgets/activity/LoadMoreSpinner';
import { SettingsMenuDoneTasksFooter } from './SettingsMenuDoneTasksFooter';
import { SettingsMenuDoneTasksInfo } from './SettingsMenuDoneTasksInfo';
import { SettingsMenuDoneTasksTask } from './SettingsMenuDoneTasksTask';
import './SettingsMenuDoneTasks.css';

/** The height of each row, in pixels. */
const ITEM_HEIGHT = 44;
/** From this number of tasks on, filtering them at every key press would delay the typing. */
const LARGE_LIST = 100;

/** The user's archived personal tasks, by day, with a search and a button to restore each. */
export function SettingsMenuDoneTasks() {
  const { formatDateAs, formatMessage, momentParams } = useI18n();
  const hasSpaces = useSyncSpaces().size > 0;
  const { data: doneTasks, restoreTask, deleteAllDoneTasks, ...list } = useDoneTasks();
  const listNames = useSyncCategoriesNames();
  const [text, setText] = useState('');
  const isLarge = doneTasks.length >= LARGE_LIST;
  // With 99 tasks the filter follows the typing after 30 ms, with 100 after 400 ms. Only in the
  // second case does the search field show that it is waiting.
  const search = useDebounce(text, isLarge ? 400 : 30);
  // Filtering comes before grouping, so headings are made only from the tasks that match.
  const items = useMemo(() => groupDoneTasks(filterDoneTasks(doneTasks, search)), [doneTasks, search]);
  const previousLength = usePreviousValue(items.length, 0);

  // Asks for more once less than two viewport heights remain below the visible part. With a height
  // of 500 and a content of 2000, a scroll position of 600 leaves 900 and fetches, while 400
  // leaves 1100 and doesn't. It runs at each scroll event, so `list.fetch` can be called many
  // times in a row.
  const loadAhead = ({ currentTarget }: UIEvent<HTMLElement>) => {
    const { scrollHeight, scrollTop, clientHeight } = currentTarget;
    if (scrollHeight - scrollTop - clientHeight < 2 * clientHeight) list.fetch();
  };
  // Items are either tasks or day headings, told apart by the `task` property. The callback keeps
  // its identity while only the search text changes; anything new that it reads must join the
  // dependencies, or rows would show stale values.
  const renderItem = useCallback(
    (item: DoneTaskItem<TaskRecord>) =>
      'task' in item ? (
        <SettingsMenuDoneTasksTask
          task={item.task}
          listName={listNames.get(item.task.categoryId ?? '')}
          onRestoreTask={restoreTask}
        />
      ) : (
        <h3 className="SettingsMenuDoneTasks__day">{formatDateAs(item.time, momentParams.date)}</h3>
      ),
    [listNames, restoreTask, formatDateAs, momentParams],
  );

  // An empty list that can still grow is passed to the info as `undefined`, so it shows
  // placeholders and not zeros. Likewise, the "no results" message waits until nothing more can be
  // fetched, since a later page might contain a match. After a failure, the retry button takes the
  // place of the spinner.
  return (
    <div className="SettingsMenuDoneTasks">
      {hasSpaces && (
        <p className="SettingsMenuDoneTasks__subtitle">{formatMessage('SettingsMenuDoneTasks.subtitle')}</p>
      )}
      <SettingsMenuDoneTasksInfo
        doneTasks={doneTasks.length === 0 && list.canFetchMore ? undefined : doneTasks}
      />
      <SearchField
        className="SettingsMenu__search"
        value={text}
        onChange={setText}
        loading={isLarge && search !== text}
        placeholder={formatMessage('SettingsMenuDoneTasks.search.placeholder')}
      />
      <SimpleScrollView className="SettingsMenuDoneTasks__list" onScroll={loadAhead}>
        <VirtualizedTransitionGroup
          itemHeight={ITEM_HEIGHT}
          items={items}
          scrollLoadingIndex={previousLength}
        >
          {renderItem}
        </VirtualizedTransitionGroup>
        {list.canFetchMore && !list.fetchError && (
          <LoadMoreSpinner isLoading={list.fetching} onLoad={list.fetch} />
        )}
        {list.fetchError && (
          <LoadFailure onRetry={list.forceFetch}>
            <RequestErrorMessage error={list.error} fallback="_.errors.unknown.error-occoured" />
          </LoadFailure>
        )}
        {!list.canFetchMore && items.length === 0 && (
          <ListMessage>
            {formatMessage(search.trim() ? 'AppHeaderSearch.titles.noResults' : '_.nothingToSee')}
          </ListMessage>
        )}
      </SimpleScrollView>
      <SettingsMenuDoneTasksFooter
        disabled={doneTasks.length === 0}
        deleteAllDoneTasks={deleteAllDoneTasks}
      />
    </div>
  );
}
