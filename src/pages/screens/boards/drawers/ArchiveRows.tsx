/*
 * Renders an archive list of any item type as virtual rows, so a long list keeps few elements in
 * the document. The list supplies the data and its loading state, the caller supplies
 * `renderItem`, and the virtualizer picks the rows near the visible part of the surrounding
 * scroller. Below the rows stands a retry after an error, a spinner that loads the next page, or a
 * message once an empty list is complete.
 */
import { useVirtualizer } from '@tanstack/react-virtual';
import { type ReactNode, useCallback, useState } from 'react';
import type { MessageId } from '../../../../i18n/MessageId';
import { useI18n } from '../../../../i18n/useI18n';
import { LoadFailure } from '../../../data/rest/LoadFailure';
import type { PagedItem } from '../../../data/rest/usePagedList';
import { Delayed } from '../../../kit/placeholders/Delayed';
import { EmptyStateIllustration } from '../../../kit/placeholders/EmptyStateIllustration';
import { ListMessage } from '../../../kit/placeholders/ListMessage';
import { findScroller } from '../../../kit/scroll/findScroller';
import { LoadMoreSpinner } from '../../../widgets/activity/LoadMoreSpinner';
import type { ArchiveList } from './useArchiveList';
import './ArchiveRows.css';

/** The height, in pixels, that is assumed for a row until it has been measured. */
const ESTIMATED_ROW_HEIGHT = 52;

interface ArchiveRowsProps<Item extends PagedItem> {
  list: ArchiveList<Item>;
  /** Shown when a search finds nothing. */
  noMatchesText: MessageId;
  renderItem: (item: Item) => ReactNode;
}

/** The rows of an archive list, followed by its loading, error or empty state. */
export function ArchiveRows<Item extends PagedItem>({
  list,
  noMatchesText,
  renderItem,
}: ArchiveRowsProps<Item>) {
  const { formatMessage } = useI18n();
  const { data, canFetchMore, fetchError, isSearchEmpty } = list;
  // This is state and not a ref, because the scroller can only be found once the element exists,
  // and setting it renders again so that the virtualizer gets it.
  const [element, setElement] = useState<HTMLElement | null>(null);
  const virtualizer = useVirtualizer({
    count: data.length,
    getScrollElement: () => element && findScroller(element),
    getItemKey: useCallback((index: number) => data[index]?.id ?? index, [data]),
    estimateSize: () => ESTIMATED_ROW_HEIGHT,
    overscan: 5,
    useFlushSync: false,
  });
  // Rows before the first rendered one are replaced by padding. If that is index 10 and none
  // before it has been measured, it starts at 10 × 52 = 520 pixels.
  const rows = virtualizer.getVirtualItems();
  return (
    <div ref={setElement} className="ArchiveRows">
      <ul style={{ blockSize: virtualizer.getTotalSize(), paddingBlockStart: rows[0]?.start }}>
        {rows.map(({ key, index }) => (
          <li key={key} ref={virtualizer.measureElement} className="ArchiveRows__row" data-index={index}>
            {data[index] && renderItem(data[index])}
          </li>
        ))}
      </ul>
      {fetchError && <LoadFailure onRetry={list.forceFetch} />}
      {canFetchMore && !fetchError && <LoadMoreSpinner isLoading={list.fetching} onLoad={list.fetch} />}
      {!canFetchMore && data.length === 0 && (
        <Delayed>
          <ListMessage illustration={isSearchEmpty && <EmptyStateIllustration />}>
            {formatMessage(isSearchEmpty ? '_.archive.nothingArchived' : noMatchesText)}
          </ListMessage>
        </Delayed>
      )}
    </div>
  );
}
