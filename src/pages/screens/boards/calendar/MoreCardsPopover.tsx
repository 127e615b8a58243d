/*
 * Lays a list of a day's cards over the cell of that day, at the cell's own width. Visibility
 * belongs to the parent: both the popover and the collapse button only call onClose. The cell is
 * measured during render, so a changed cell size takes effect at the next render.
 */
import type { RefObject } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import type { CardRecord } from '../../../../model/records/CardRecord';
import { BareButton } from '../../../kit/buttons/BareButton';
import { FixedHeightList } from '../../../kit/lists/FixedHeightList';
import { PickerPopover } from '../../../kit/tooltips/PickerPopover';
import type { CardBarSettings } from '../../../widgets/boardCalendar/CardBar';
import { CardItem } from './CardItem';
import './MoreCardsPopover.css';

/**
 * Handed to the list as the height of each row, so it has to agree with the height at which a
 * CardItem is drawn.
 */
const ROW_HEIGHT = 22;

interface MoreCardsPopoverProps {
  /** The button that opens the popover. */
  from: RefObject<HTMLElement | null>;
  /** The popover covers the day that it belongs to. */
  cell: RefObject<HTMLElement | null>;
  label: string;
  isVisible: boolean;
  cards: readonly CardRecord[];
  settings: CardBarSettings;
  onClose: () => void;
}

/** All cards of a day that has too many for its cell. */
export function MoreCardsPopover({
  from,
  cell,
  label,
  isVisible,
  cards,
  settings,
  onClose,
}: MoreCardsPopoverProps) {
  // The popover starts at the bottom of the cell and is shifted back by the cell's height, so a
  // cell 120 pixels high gives an offset of -120 and the top edges meet. While the cell ref is
  // still null, the shift is 0 and no width is set.
  return (
    <PickerPopover
      from={from}
      placeAt={cell}
      isVisible={isVisible}
      label={label}
      position="bottom-start"
      offset={-(cell.current?.offsetHeight ?? 0)}
      onClose={onClose}
    >
      <div className="MoreCardsPopover" style={{ inlineSize: cell.current?.offsetWidth }}>
        <div className="MoreCardsPopover__label">{label}</div>
        <FixedHeightList
          items={cards}
          rowHeight={ROW_HEIGHT}
          getKey={({ id }) => id}
          renderItem={(card) => (
            <CardItem variant="popover" card={card} settings={settings} isDragged={false} />
          )}
        />
        <BareButton className="MoreCardsPopover__collapse" onClick={onClose}>
          <FormattedMessage id="_.buttons.collapse2" />
        </BareButton>
      </div>
    </PickerPopover>
  );
}
