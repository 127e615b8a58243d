import { Tag } from 'lucide-react';
import { useI18n } from '../../../../../i18n/useI18n';
import type { CardRecord } from '../../../../../model/records/CardRecord';
import { TagItem } from '../../../../kit/chips/TagItem';
import { Badge } from '../../../../kit/indicators/Badge';
import { IndicatorTray } from '../../../../kit/indicators/IndicatorTray';
import { CARD_CLICK_IGNORE_CLASSNAME } from '../../../../kit/utils/clickIgnore';
import { useBoardTable } from '../BoardTableContext';
import { TableCell } from './TableCell';
import './TagsCell.css';

/** The width that a character of a tag takes, in pixels. */
const CHARACTER_WIDTH = 8;
const REMAINDER_WIDTH = 44;
/** The space between a tag and the number of hidden ones, in pixels. */
const GAP = 8;
/** A tag isn't shortened further than this, in pixels. */
const MIN_TAG_WIDTH = 32;

interface TagsCellProps {
  card: CardRecord;
  openTags: () => void;
  /** In pixels. */
  width: number;
}

/** The card's tags. Those that don't fit are counted. A click anywhere in the cell opens the tag picker. */
export function TagsCell({ card: { tags }, openTags, width }: TagsCellProps) {
  const { formatMessage } = useI18n();
  const { isEditable, possibleTags } = useBoardTable();
  const shown = possibleTags.filter(({ id }) => tags.includes(id));
  // The first tag is shortened if it doesn't fit, so that a narrow column shows more than a number.
  const firstMaxWidth = Math.max(shown.length === 1 ? width : width - GAP - REMAINDER_WIDTH, MIN_TAG_WIDTH);
  return (
    <TableCell column="tags">
      {shown.length > 0 && (
        <IndicatorTray
          className="TagsCell"
          width={width}
          btnClassName={CARD_CLICK_IGNORE_CLASSNAME}
          remainderWidth={REMAINDER_WIDTH}
          remainderContent={({ hiddenCount }) => (
            <Badge count={hiddenCount} hasPlusSign theme="boardBadgeMini" />
          )}
          onRemainderClick={isEditable ? openTags : undefined}
        >
          {shown.map((tag, index) => (
            <IndicatorTray.Item
              key={tag.id}
              width={Math.min(tag.name.length * CHARACTER_WIDTH, index === 0 ? firstMaxWidth : Infinity)}
            >
              <button
                type="button"
                className={`TagsCell__tag ${CARD_CLICK_IGNORE_CLASSNAME}`}
                disabled={!isEditable}
                onClick={openTags}
              >
                <TagItem tag={tag} size="sm" />
              </button>
            </IndicatorTray.Item>
          ))}
        </IndicatorTray>
      )}
      {tags.length === 0 && isEditable && (
        <button
          type="button"
          className={`TableCell__emptyButton ${CARD_CLICK_IGNORE_CLASSNAME}`}
          aria-label={formatMessage('_.tags.title')}
          onClick={openTags}
        >
          <Tag className="u-small-icon" aria-hidden />
        </button>
      )}
    </TableCell>
  );
}
