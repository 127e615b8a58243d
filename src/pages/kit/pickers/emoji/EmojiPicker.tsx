import { type FormEvent, memo, useMemo, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { ButtonInlineText } from '../../buttons/ButtonInlineText';
import { SearchField } from '../../fields/SearchField';
import { FOCUS_LOCK_ALWAYS_IGNORE_CLASSNAME } from '../../focus/focusLock';
import { LazyModule, useLazyModule } from '../../hooks/LazyModule';
import { useDebounce } from '../../hooks/useDebounce';
import { LoadingSpinnerIcon } from '../../placeholders/LoadingSpinnerIcon';
import { CardScrollView } from '../../scroll/CardScrollView';
import { classNames } from '../../utils/classNames';
import { EmojiGrid } from './EmojiGrid';
import { findEmojis, loadEmojiEntries } from './emojiEntries';
import './EmojiPicker.css';

/** Milliseconds between the last keystroke and the search. */
export const SEARCH_DEBOUNCE_TIMEFRAME = 150;

const lazyEntries = new LazyModule(loadEmojiEntries);

export interface EmojiPickerProps {
  title: string;
  /** Called without an emoji to remove the current one. */
  onPick: (emoji?: string) => void;
  currentValue?: string | null | undefined;
  /** Adjusts the layout for the macOS emoji font, which has more padding. */
  isMacOs?: boolean | undefined;
}

export const EmojiPicker = memo(function EmojiPicker({
  title,
  onPick,
  currentValue,
  isMacOs = false,
}: EmojiPickerProps) {
  const { formatMessage } = useI18n();
  const [searchText, setSearchText] = useState('');
  const search = useDebounce(searchText.toLocaleLowerCase(), SEARCH_DEBOUNCE_TIMEFRAME);
  const entries = useLazyModule(lazyEntries, true);
  const results = useMemo(() => entries && findEmojis(entries, search), [entries, search]);
  const [scrollElement, setScrollElement] = useState<HTMLDivElement | null>(null);

  /** Picks the first match for the text as it is now, whose results may not be shown yet. */
  const pickFirst = (event: FormEvent) => {
    event.preventDefault();
    // React would pass the event on to the form from which the picker was opened.
    event.stopPropagation();
    const [first] = entries && searchText ? findEmojis(entries, searchText.toLocaleLowerCase()) : [];
    if (first) onPick(first.emoji);
  };

  return (
    <div className={classNames('EmojiPicker', isMacOs && 'EmojiPicker--isMacOs')}>
      <CardScrollView
        isWidthless
        scrollElementRef={setScrollElement}
        containerClassName="EmojiPicker__scroll"
        headerStickyElement={
          <div className="EmojiPicker__header">
            <h3>{title}</h3>
            {currentValue && (
              <ButtonInlineText theme="action" onClick={() => onPick()}>
                {formatMessage('EmojiPicker.remove')}
              </ButtonInlineText>
            )}
            <form
              className={classNames('EmojiPicker__search', FOCUS_LOCK_ALWAYS_IGNORE_CLASSNAME)}
              onSubmit={pickFirst}
              onKeyDown={(event) => event.key === 'Enter' && event.repeat && event.preventDefault()}
            >
              <SearchField
                autoFocus
                placeholder={formatMessage('EmojiPicker.search')}
                value={searchText}
                onChange={setSearchText}
              />
            </form>
          </div>
        }
      >
        {results ? (
          <EmojiGrid
            label={title}
            entries={results}
            currentValue={currentValue}
            scrollElement={scrollElement}
            onPick={onPick}
          />
        ) : (
          <LoadingSpinnerIcon className="EmojiPicker__loading" size="medium" />
        )}
        <p role="status" className="EmojiPicker__noResult">
          {results?.length === 0 && formatMessage('EmojiPicker.no-result')}
        </p>
      </CardScrollView>
    </div>
  );
});
