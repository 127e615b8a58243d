/*
 * Renders one search result as a button with an icon, the text with its matches in bold, and the
 * breadcrumb. Whether the result is done is decided once and then used for both the styling and
 * the check mark. The colour travels through the CSS variable `--label`, which the button sets and
 * the tag icon reads. The component is memoized, so it relies on the caller to keep `onPick`
 * stable.
 */
import { Check, List, ListChecks, Paperclip, Pencil, Tag } from 'lucide-react';
import { type CSSProperties, memo, type ReactNode } from 'react';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import { UserSearchCategory, type UserSearchResult } from '../../data/search/UserSearchDocument';
import { classNames } from '../../kit/utils/classNames';
import { SvgBoardMiniicon } from '../../widgets/boardIcon/BoardIcon';
import { AppHeaderSearchBreadcrumb } from './AppHeaderSearchBreadcrumb';
import { splitAtMatches } from './splitAtMatches';
import './AppHeaderSearchResult.css';

interface AppHeaderSearchResultProps {
  result: UserSearchResult;
  /** Marks the result that Enter in the search field opens. */
  isBest: boolean;
  onPick: (result: UserSearchResult) => void;
}

export const AppHeaderSearchResult = memo(function AppHeaderSearchResult({
  result,
  isBest,
  onPick,
}: AppHeaderSearchResultProps) {
  const { meta } = result;
  // Without a colour, neither the class nor the variable is set.
  const color = meta?.tagOrlabelColor;
  // Either sign is enough: a result without `isChecked` still counts as done if its task status is
  // CHECKED. Without `meta` it is not done.
  const isChecked = meta?.isChecked === true || meta?.taskStatus === TaskStatus.CHECKED;
  return (
    <button
      type="button"
      className={classNames(
        'AppHeaderSearchResult',
        isBest && 'AppHeaderSearchResult--isBest',
        isChecked && 'AppHeaderSearchResult--isChecked',
        color && 'AppHeaderSearchResult--hasColor',
      )}
      style={color ? ({ '--label': color } as CSSProperties) : undefined}
      onClick={() => onPick(result)}
    >
      <span className="AppHeaderSearchResult__icon" aria-hidden>
        {renderSearchResultIcon(result, isChecked)}
      </span>
      <span className="AppHeaderSearchResult__lines">
        <span className="AppHeaderSearchResult__text u-cut" dir="auto" data-private="lipsum">
          {renderSearchResultText(result)}
        </span>{' '}
        <AppHeaderSearchBreadcrumb searchResult={result} />
      </span>
    </button>
  );
});

function renderSearchResultText(result: UserSearchResult): ReactNode {
  // The pieces "Buy " and "milk", with the second marked as a match, give plain "Buy " and bold
  // "milk". Plain strings need no key in React.
  return splitAtMatches(result).map(({ text, isMatch }, index) =>
    // biome-ignore lint/suspicious/noArrayIndexKey: the pieces have no identity of their own
    isMatch ? <b key={index}>{text}</b> : text,
  );
}

function renderSearchResultIcon({ searchCategory, meta }: UserSearchResult, isChecked: boolean): ReactNode {
  // There is no default, so a category without a case here would get no icon.
  switch (searchCategory) {
    case UserSearchCategory.TASK:
    case UserSearchCategory.SUB_TASK:
    case UserSearchCategory.CARD:
      // The circle is there for open records too; just the check mark inside depends on the state.
      return (
        <span className="AppHeaderSearchResult__circle">
          {isChecked && <Check className="u-small-icon" />}
        </span>
      );
    case UserSearchCategory.CATEGORY:
      return <List />;
    case UserSearchCategory.BOARD:
      // An empty emoji also falls back to the drawn icon.
      return meta?.boardEmoji || <SvgBoardMiniicon />;
    case UserSearchCategory.TAG:
    case UserSearchCategory.LABEL:
      // Tests the same value as the button does before it sets `--label`, so the icon never refers
      // to a variable that this result hasn't set.
      return meta?.tagOrlabelColor && <Tag color="var(--label)" />;
    case UserSearchCategory.TASK_NOTE:
    case UserSearchCategory.CARD_NOTE:
      return <Pencil />;
    case UserSearchCategory.TASK_ATTACHMENT:
    case UserSearchCategory.CARD_ATTACHMENT:
      return <Paperclip />;
    case UserSearchCategory.CARD_CHECKLIST:
    case UserSearchCategory.CARD_CHECKLIST_ITEM:
      return <ListChecks />;
  }
}
