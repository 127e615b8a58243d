/*
 * Draws a filter button with its menu above a scrolling list of template groups. The parent owns
 * the filter and the selected card: a click on a menu item or a row only reports a tag id or a
 * card key, and the change comes back through the props. A group itself keeps just whether the
 * user expanded it, and otherwise works out from the filter, its tag and the selected row how many
 * rows to show.
 */
import { ChevronDown } from 'lucide-react';
import { useEffect, useRef, useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { DropdownMenu } from '../../kit/menus/dropdown/DropdownMenu';
import { useContextMenu } from '../../kit/menus/useContextMenu';
import { SimpleScrollView } from '../../kit/scroll/SimpleScrollView';
import { BoardIcon } from '../boardIcon/BoardIcon';
import { getTemplateCardKey, type TemplateGroup } from './templateEntries';
import './BrowseTemplatesList.css';

/** The number of rows that a collapsed group shows. */
const MAX_VISIBLE_ITEMS = 3;

interface CardSelection {
  selectedCardKey: string | undefined;
  onCardSelect: (key: string) => void;
}

interface BrowseTemplatesListProps extends CardSelection {
  /** The choices of the filter. */
  tags: readonly Pick<TemplateGroup, 'tagId' | 'title'>[];
  /** The groups that pass the filter or the search. */
  groups: readonly TemplateGroup[];
  /**
   * Null means no filter: the groups then get headings. With an id, the headings go and the groups
   * are held open.
   */
  selectedTagId: string | null;
  onTagSelect: (tagId: string | null) => void;
}

/** The side list of the template browser: a filter by tag, and a row for each card. */
export function BrowseTemplatesList({
  tags,
  groups,
  selectedTagId,
  onTagSelect,
  ...selection
}: BrowseTemplatesListProps) {
  const { formatMessage } = useI18n();
  const menu = useContextMenu({ enabled: false });
  // This return has to stay below the hooks, because React needs the same hooks in each render.
  if (tags.length === 0) return null;
  const all = { tagId: null, title: formatMessage('BrowseTemplatesList.all-templates') };
  // Null, or an id that is not among the tags, falls back to the entry for all templates.
  const selected = tags.find(({ tagId }) => tagId === selectedTagId) ?? all;
  return (
    <div className="BrowseTemplatesList">
      <button
        type="button"
        className="BrowseTemplatesList__filter"
        aria-expanded={menu.isOpen}
        onClick={menu.open}
      >
        <span className="u-cut">{selected.title}</span>
        <ChevronDown className="u-small-icon" aria-hidden />
      </button>
      {menu.renderMenu(
        [all, ...tags].map(({ tagId, title }) => (
          <DropdownMenu.Item
            key={tagId ?? ''}
            selected={tagId === selected.tagId}
            onClick={() => {
              menu.close();
              onTagSelect(tagId);
            }}
          >
            {title}
          </DropdownMenu.Item>
        )),
      )}
      <SimpleScrollView className="BrowseTemplatesList__groups">
        {groups.map((group) => (
          <div key={group.tagId}>
            {selectedTagId === null && <h3>{group.title}</h3>}
            <BrowseTemplatesListItems
              {...selection}
              group={group}
              isHeldOpen={selectedTagId !== null || group.tagId === tags[0]?.tagId}
            />
          </div>
        ))}
      </SimpleScrollView>
    </div>
  );
}

/**
 * Shows one group's rows. A group that is held open has no button to expand or collapse it.
 */
function BrowseTemplatesListItems({
  group: { tagId, entries },
  isHeldOpen,
  selectedCardKey,
  onCardSelect,
}: CardSelection & { group: TemplateGroup; isHeldOpen: boolean }) {
  const { formatMessage } = useI18n();
  const [isExpanded, setIsExpanded] = useState(false);
  const selectedRow = useRef<HTMLButtonElement>(null);
  // This is -1 when the selected card is not in this group. No row is marked then, and the effect
  // below does not scroll.
  const selectedIndex = entries.findIndex((entry) => getTemplateCardKey(tagId, entry) === selectedCardKey);
  // Five entries give 2 hidden rows, two entries give -1. The button needs a positive count.
  const count = entries.length - MAX_VISIBLE_ITEMS;
  // Indexes start at 0, so a selected row with index 3 is the fourth and would be hidden. It opens
  // the group without setting isExpanded, so the group folds again once the selection moves away.
  // Until then there is no button, as collapsing could not hide the row.
  const isOpen = isHeldOpen || isExpanded || selectedIndex >= MAX_VISIBLE_ITEMS;

  // Effects run after the DOM update, so a row that the selection has just revealed can be
  // scrolled to as well.
  useEffect(() => {
    if (selectedIndex > -1) selectedRow.current?.scrollIntoView({ block: 'nearest' });
  }, [selectedIndex]);

  return (
    <>
      <ul>
        {(isOpen ? entries : entries.slice(0, MAX_VISIBLE_ITEMS)).map((entry, index) => (
          <li key={entry.template.id}>
            <button
              ref={index === selectedIndex ? selectedRow : undefined}
              type="button"
              className="BrowseTemplatesList__row"
              aria-current={index === selectedIndex || undefined}
              onClick={() => onCardSelect(getTemplateCardKey(tagId, entry))}
            >
              <span className="BrowseTemplatesList__icon" aria-hidden>
                {entry.template.emoji || <BoardIcon />}
              </span>
              <span className="u-cut" dir="auto" data-private="lipsum">
                {entry.title}
              </span>
            </button>
          </li>
        ))}
      </ul>
      {count > 0 && !isHeldOpen && (isExpanded || !isOpen) && (
        <button
          type="button"
          className="BrowseTemplatesList__more"
          onClick={() => setIsExpanded(!isExpanded)}
        >
          {isExpanded
            ? `- ${formatMessage('_.buttons.less')}`
            : formatMessage('BrowseTemplatesListItems.count-more', { count })}
        </button>
      )}
    </>
  );
}
