import type { Ref } from 'react';
import { LinkifiedText } from '../../kit/text/LinkifiedText';
import { classNames } from '../../kit/utils/classNames';
import { linkifyText } from '../../kit/utils/linkifyText';
import './CardTileTitle.css';

interface CardTileTitleProps {
  name: string;
  isChecked: boolean;
  /** Whether the card is part of the board's selection. */
  isSelected: boolean;
  isSingleLine: boolean;
  tabIndex: number | undefined;
  /** The IDs of the elements that describe the card to screen readers. */
  describedBy?: string | undefined;
  ref: Ref<HTMLButtonElement>;
}

/** The title of a tile, which is also the button that opens the card from the keyboard. */
export function CardTileTitle({
  name,
  isChecked,
  isSelected,
  isSingleLine,
  tabIndex,
  describedBy,
  ref,
}: CardTileTitleProps) {
  const hasLinks = linkifyText(name) !== name;
  const className = classNames(
    'CardTileTitle',
    isChecked && 'CardTileTitle--isChecked',
    isSingleLine && 'CardTileTitle--isSingleLine u-cut',
  );
  return (
    <>
      {/* Links can't be nested in a button, so a title with links is shown next to a hidden button. */}
      <button
        ref={ref}
        type="button"
        className={hasLinks ? 'u-visually-hidden' : className}
        dir="auto"
        data-private="lipsum"
        data-row-focus
        tabIndex={tabIndex}
        aria-describedby={describedBy}
        aria-pressed={isSelected || undefined}
      >
        {name}
      </button>
      {hasLinks && (
        <div className={className} dir="auto">
          <LinkifiedText text={name} />
        </div>
      )}
    </>
  );
}
