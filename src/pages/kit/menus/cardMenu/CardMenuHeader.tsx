/*
 * Draws the header strip of a `CardMenu` and slides its content along with the active page. The
 * click handler sits on the `header` element and comes from the active page alone, while the title
 * button inside it only makes that action reachable by keyboard. Controls in the header that have
 * their own click action must therefore stop propagation, or the header's action runs too.
 */
import { ArrowLeft } from 'lucide-react';
import { useEffect, useRef } from 'react';
import { useBackdropModalHeaderId } from '../../modals/BackdropModalContext';
import { LoadingSpinnerIcon } from '../../placeholders/LoadingSpinnerIcon';
import { classNames } from '../../utils/classNames';
import { type CardMenuPage, CardMenuPages } from './CardMenuPages';
import { CardMenuHeaderTabItemType, type CardMenuHeaderTabProps } from './CardMenuTab';
import './CardMenuHeader.css';

interface CardMenuHeaderProps {
  pages: readonly CardMenuPage[];
  active: string;
}

/** Shows the active page's title. If that page's header has `onClick`, the whole header is clickable. */
export function CardMenuHeader({ pages, active }: CardMenuHeaderProps) {
  const header = useRef<HTMLElement>(null);
  // Undefined if no page has this label or the page declares no header. The strip then has no
  // handler and no clickable style.
  const activeTab = pages.find(({ label }) => label === active)?.header;
  const onClick = activeTab?.disabled ? undefined : activeTab?.onClick;

  // Holds the label of the last effect run, which tells a page change from the mount.
  const lastActive = useRef(active);
  useEffect(() => {
    // On mount, the focused control may be the first one of a dialog that has just opened.
    if (lastActive.current === active) return;
    lastActive.current = active;
    // A focused control in the header belongs to the page being left, so it gives up the focus.
    // Focus outside the header is left alone.
    const { activeElement } = document;
    if (activeElement instanceof HTMLElement && header.current?.contains(activeElement)) activeElement.blur();
  }, [active]);

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: keyboard users have the title button
    <header
      ref={header}
      className={classNames('CardMenuHeader', onClick && 'CardMenuHeader--isClickable')}
      onClick={onClick}
    >
      <CardMenuPages
        pages={pages}
        active={active}
        render={(page) => page.header && <CardMenuHeaderTitle {...page.header} />}
      />
    </header>
  );
}

/**
 * Without `onClick` the title is a `div`, so it adds no tab stop. With it, the title is a button
 * whose click, also one made with Enter or Space, bubbles to the `header` element.
 */
function CardMenuHeaderTitle({
  title,
  type = CardMenuHeaderTabItemType.DEFAULT,
  accessory,
  loading = false,
  disabled = false,
  onClick,
}: CardMenuHeaderTabProps) {
  // Has to come before the early return, because hooks must run in the same order on each render.
  const headerId = useBackdropModalHeaderId();
  if (type === CardMenuHeaderTabItemType.HIDDEN) return null;
  const content = (
    <>
      {type === CardMenuHeaderTabItemType.BACK && <ArrowLeft className="rtl-mirror-icon" aria-hidden />}
      <h2 id={headerId}>{title}</h2>
    </>
  );
  return (
    <div className={classNames('CardMenuHeader__tab', disabled && 'CardMenuHeader__tab--disabled')}>
      {onClick ? (
        <button type="button" className="CardMenuHeader__title" disabled={disabled}>
          {content}
        </button>
      ) : (
        <div className="CardMenuHeader__title">{content}</div>
      )}
      {loading ? <LoadingSpinnerIcon size="medium" /> : accessory}
    </div>
  );
}
